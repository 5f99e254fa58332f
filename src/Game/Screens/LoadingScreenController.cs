using Engine.Localization;
using Engine.Platform;
using Engine.UI;
using Localization;
using ProgressBar = Game.UI.ProgressBar;

namespace UI.Screens;

/// <summary>
/// The bar that stands from the first picture until the game can be played. Boot stages report in leaps; the bar moves evenly
/// and never back, creeps on while a stage takes long, and only runs out once the game stands.
/// </summary>
public sealed class LoadingScreenController : Component, IFrameUpdate
{
    private const float DotsSeconds = 0.4f;
    private const float FilledFrom = 0.99f;

    private static readonly string[] Dots = ["", ".", "..", "..."];

    private readonly CreepingProgress progress = new();
    private float dotsTime;
    private int dots;

    static LoadingScreenController() => StaticState.OnReset(static () => ActiveInstance = null);

    /// <summary>The one that the player sees, if any.</summary>
    public static LoadingScreenController? ActiveInstance { get => field.OrNull(); private set; }

    public required ProgressBar Bar { get; init; }

    public required Label Label { get; init; }

    public float DisplayProgress => progress.Value;

    /// <summary>Ends when the bar is full, or after a while in which it did not get there.</summary>
    public static async Task WaitUntilDisplayFilledAsync(GameWorld world, double timeoutSeconds)
    {
        var end = world.Clock.UnscaledTime + timeoutSeconds;
        await world.Tasks.Until(() => ActiveInstance?.DisplayProgress >= FilledFrom || world.Clock.UnscaledTime >= end);
    }

    public void FrameUpdate()
    {
        var boot = BootProgressReporter.GetOrCreate();
        progress.Advance(World.Clock.UnscaledDelta, boot.Progress, boot.IsComplete);
        Bar.Value = progress.Value;
        MoveDots();
    }

    protected override void OnEnabled()
    {
        ActiveInstance = this;
        WriteLabel();
    }

    protected override void OnDisabled()
    {
        if (ActiveInstance == this)
            ActiveInstance = null;
    }

    private void MoveDots()
    {
        dotsTime += World.Clock.UnscaledDelta;
        if (dotsTime < DotsSeconds)
            return;

        dotsTime = 0;
        dots = (dots + 1) % Dots.Length;
        WriteLabel();
    }

    private void WriteLabel() =>
        Label.Text = (World.Get<Texts>().Find("Generic/Loading") ?? "").ToUpperLocalized() + Dots[dots];
}
