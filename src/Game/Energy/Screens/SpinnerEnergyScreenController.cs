using Engine.UI;
using Game.Economy;
using Game.UI;
using Managers.Ads;
using UI.Screens;

namespace SpinnerEnergySystem;

/// <summary>Lets the packs come in one after the other. Those for adverts are there once there has been an advert.</summary>
public sealed class SpinnerEnergyScreenController : Component, IScreenInitializable
{
    public const float RowGap = 20;

    /// <summary>Of the panel, with title and meter.</summary>
    private const float HeightWithoutPacks = 370;

    private readonly StaggeredLayoutIntro intro = new();

    public required UiRect Panel { get; init; }

    public required UiRect Packs { get; init; }

    public required IReadOnlyList<PackRow> ForAdverts { get; init; }

    public void Initialize()
    {
        foreach (var row in ForAdverts)
            row.Object.IsActiveSelf |= AdService.IsRewardedReady();

        var count = Packs.Transform.Children.Count(static row => row.Object.IsActiveSelf);
        Panel.Size = Panel.Size with { Y = HeightWithoutPacks + (count * (PackRow.Height + RowGap)) };
        intro.PlayChildren(Packs);
    }

    protected override void OnCreated()
    {
        foreach (var row in ForAdverts)
            row.Object.IsActiveSelf = false;
    }

    protected override void OnDisabled() => intro.Stop();
}
