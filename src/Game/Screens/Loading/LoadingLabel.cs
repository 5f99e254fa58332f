using Engine.Localization;
using Engine.UI;
using Localization;

namespace UI.Screens;

/// <summary>"LOADING" in the player's language, followed by dots that come and go.</summary>
public sealed class LoadingLabel : Component, IFrameUpdate
{
    private static readonly string[] Dots = ["", ".", "..", "..."];

    private Texts texts = null!;
    private Label label = null!;
    private double nextChange;
    private int dots;

    public float SecondsBetweenDots { get; init; } = 0.4f;

    /// <summary>Stands still with the game, as while there is no connection.</summary>
    public bool FollowsGameTime { get; init; }

    private double Now => FollowsGameTime ? World.Clock.Time : World.Clock.UnscaledTime;

    public void FrameUpdate()
    {
        if (Now < nextChange)
            return;

        nextChange = Now + SecondsBetweenDots;
        label.Text = texts.Get("Generic/Loading").ToUpperLocalized() + Dots[dots];
        dots = (dots + 1) % Dots.Length;
    }

    protected override void OnCreated() => (texts, label) = (World.Get<Texts>(), Object.Require<Label>());

    protected override void OnEnabled() => (nextChange, dots) = (0, 0);
}
