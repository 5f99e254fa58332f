using System.Text;
using Engine.Content;
using Engine.UI;
using Game.UI;
using Scriptables;

namespace Game.Idle;

/// <summary>The way to the finish as an upright bar: the whirlix climbs it, and the percent stands at its foot.</summary>
public sealed class WayBar : UiComponent
{
    private const float Length = 765;

    /// <summary>In which the bar lies; it has round ends.</summary>
    private const float Radius = 15;

    private Image fill = null!;

    /// <summary>The foot of the way, on which whirlix and diamonds stand.</summary>
    private UiRect start = null!;
    private UiRect marker = null!;
    private Label percent = null!;
    private int shownHeight = -1;
    private (int? Number, CompositeFormat? Format) shownPercent;

    /// <summary>Beside the whirlix on its way up.</summary>
    public DiamondMarks Diamonds { get; private init; } = null!;

    private IdleScreenSettings Settings => field ??= World.Settings<IdleScreenSettings>();

    private GameSetttingsSO GameSettings => field ??= World.Settings<GameSetttingsSO>();

    /// <summary>0 to 1; null when there is no finish.</summary>
    public float? Progress
    {
        set
        {
            var part = Numbers.Clamp01(value ?? 0);
            ShowPercent(value is null ? null : GameSettings.ToPercent(part), Settings.RoadProgressPercentFormat);
            var height = Figures.Whole(RoadProgressTrackY(part));
            if (height == shownHeight)
                return;

            shownHeight = height;
            marker.AnchoredPosition = marker.AnchoredPosition with { Y = height };
            fill.FillAmount = (height + Radius) / (Length + (2 * Radius));
        }
    }

    /// <summary>How high above the start something stands that lies at a part of the way, 0 to 1.</summary>
    public static float RoadProgressTrackY(float part) => Numbers.Clamp01(part) * Length;

    public static WayBar Add(UiRect parent)
    {
        var track = parent.AddImage("Way", new PillSprite(0.7f)).Rect.At(983, 420, 34, 809);
        var fill = track.AddImage("Bar", Parts.GoldenBar(Radius));
        fill.Rect.Fill(6, 7, 6, 7);
        fill.Fill = FillKind.FromBottom;
        track.AddIcon("finish").Rect.Around(25, -32, 96, 96);
        var start = track.NewChild("Start").Hang(new Vector2(0.5f, 0), 0, 0, 0, 0);
        var diamonds = DiamondMarks.Add(start);
        var marker = start.AddIcon("spinner", shadow: 3, edge: 5).Rect.Hang(new Vector2(0.5f), 0, 0, 100, 100);
        var percent = track.AddText("Percent", "", Theme.Text(44));
        percent.Rect.Around(17, 844, 140, 56);
        var bar = track.Object.Add(new WayBar { fill = fill, start = start, marker = marker, percent = percent, Diamonds = diamonds });
        bar.Progress = 0;
        return bar;
    }

    protected override void OnEnabled()
    {
        World.Get<SettingsStore>().Changed += PlaceStart;
        PlaceStart();
    }

    protected override void OnDisabled() => World.Get<SettingsStore>().Changed -= PlaceStart;

    /// <summary>Written only when it changes, since the system's formats leave garbage until they have run for a while.</summary>
    private void ShowPercent(int? number, CompositeFormat format)
    {
        if ((number, format) == shownPercent)
            return;

        shownPercent = (number, format);
        if (number is { } whole)
            percent.SetNumber(whole, format);
        else
            percent.Text = "";
    }

    private void PlaceStart() => start.AnchoredPosition = new Vector2(0, World.Settings<IdleScreenGemProgressBarSettings>().TrackAnchorYOffset);
}
