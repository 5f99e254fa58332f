using Engine.UI;
using Game.Economy;
using Game.UI;
using Managers.Ads;
using UI.Screens;

namespace SpinnerEnergySystem;

/// <summary>Lets the packs come in one after the other. The one for an advert is there once there has been an advert.</summary>
public sealed class SpinnerEnergyScreenController : Component, IScreenInitializable
{
    public const float RowGap = 20;

    private readonly StaggeredLayoutIntro intro = new();
    private float fullHeight;

    public required UiRect Panel { get; init; }

    public required UiRect Packs { get; init; }

    /// <summary>The pack for an advert.</summary>
    public required PackRow Daily { get; init; }

    public void Initialize()
    {
        Daily.Object.IsActiveSelf |= AdService.IsRewardedReady();
        Panel.Size = Panel.Size with { Y = fullHeight - (Daily.Object.IsActiveSelf ? 0 : PackRow.Height + RowGap) };
        intro.PlayChildren(Packs);
    }

    protected override void OnCreated()
    {
        fullHeight = Panel.Size.Y;
        Daily.Object.IsActiveSelf = false;
    }

    protected override void OnDisabled() => intro.Stop();
}
