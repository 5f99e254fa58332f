using Engine.Graphics;
using Game.UI;
using Scriptables;

namespace UI.Screens;

/// <summary>Covers the screen while the world behind it changes. On the way to the next level it also shows how far that is.</summary>
public sealed class TransitionScreenController : UIScreen, IFrameUpdate
{
    /// <summary>Until then the picture has covered everything, and the old world may go.</summary>
    private const double CoveredAfterSeconds = 0.5;

    private CreepingProgress? progress;

    public required LoadingPicture Picture { get; init; }

    /// <summary>Keeps the screen, whoever wants to hide it.</summary>
    public bool IsHeld { get; set; }

    private ProgressBar Bar => Picture.Bar;

    public override void Show(ScreenSettings settings)
    {
        base.Show(settings);
        Picture.News.Object.IsActiveSelf = false;
        GameEvents.IsTransitionShowing = true;
        EndShowing().Forget("Covering the screen");
    }

    public override void Hide(bool destroy)
    {
        if (IsHeld)
            return;

        progress = null;
        RenderScene.Of(World).SetCover(this, false);
        base.Hide(destroy);
    }

    /// <summary>The bar begins at 0 and creeps on until <see cref="FillAsync"/>.</summary>
    public void BeginProgress()
    {
        progress = new CreepingProgress();
        Bar.Value = 0;
        Picture.News.Object.IsActiveSelf = true;
        RenderScene.Of(World).SetCover(this, true);
    }

    /// <summary>Everything is there: the bar runs out, and the world behind it is drawn for the first time.</summary>
    public async Task FillAsync(float seconds, CancellationToken cancellation)
    {
        RenderScene.Of(World).SetCover(this, false);
        if (progress is not null)
            await progress.FillAsync(World, seconds, cancellation);

        Bar.Value = 1;
    }

    public void FrameUpdate()
    {
        if (progress is null)
            return;

        progress.Advance(World.Clock.UnscaledDelta, reported: 0);
        Bar.Value = progress.Value;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Bar.Value = 1;
    }

    protected override void OnDestroyed()
    {
        GameEvents.IsTransitionShowing = false;
        RenderScene.Of(World).SetCover(this, false);
    }

    private async Task EndShowing()
    {
        await World.Tasks.Delay(CoveredAfterSeconds, ClockKind.Game, DestroyToken);
        GameEvents.IsTransitionShowing = false;
    }
}
