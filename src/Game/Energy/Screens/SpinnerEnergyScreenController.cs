using Engine.UI;
using Game.Economy;
using Game.UI;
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

    public required AdvertPackSeller Advert { get; init; }

    public void Initialize()
    {
        var row = Advert.Object;
        row.IsActiveSelf |= Advert.Advert.CanWatch;
        Panel.Size = Panel.Size with { Y = fullHeight - (row.IsActiveSelf ? 0 : PackRow.Height + RowGap) };
        intro.PlayChildren(Packs);
    }

    protected override void OnCreated()
    {
        fullHeight = Panel.Size.Y;
        Advert.Object.IsActiveSelf = false;
    }

    protected override void OnDisabled() => intro.Stop();
}
