using Engine.Content;
using Engine.Haptics;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using QL.Haptic;
using QL.Sound;
using UI.Screens.Rewards.Presentation;

namespace UI.Screens.Rewards.TripleItAb;

/// <summary>
/// A bar of multipliers, and a pointer that sweeps over it while it can be seen. It slows down at the ends and is fastest in the middle,
/// where the best multiplier is. One hears it tick from field to field, higher the better they are.
/// </summary>
public sealed class TripleItMultiplierBarView : UiComponent
{
    public const float Width = 860;
    public const float Height = 116;

    private const float Rim = 12;
    private const float Gap = 6;

    /// <summary>How far before each end of the fields the pointer turns back.</summary>
    private const float EdgePadding = 24;

    private const float SweepWidth = Width - (2 * (Rim + EdgePadding));

    private UiRect arrow = null!;
    private UiRect? fields;
    private Label[] factors = [];

    /// <summary>Those on the fields. Designers may have chosen others since.</summary>
    private IReadOnlyList<double> segments = [];

    private Tween? sweep;
    private float position;
    private bool isFrozen;

    public event Action? MultiplierChanged;

    /// <summary>That of the field below the pointer.</summary>
    public double CurrentMultiplier { get; private set; }

    public double BestMultiplier => Settings.Segments.Max();

    /// <summary>The pointer stands still.</summary>
    public bool IsFrozen
    {
        get => isFrozen;
        set
        {
            isFrozen = value;
            if (sweep is not null)
                sweep.IsPaused = value;
        }
    }

    internal MultiplierBarSettings Settings => field ??= World.Settings<RewardX3PresentationSettingsSO>().Bar;

    private int Field => TripleItMultiplierSegments.SegmentIndex(position, segments.Count);

    public static TripleItMultiplierBarView Add(UiRect parent)
    {
        var frame = parent.AddImage("MultiplierBar", new BoxSprite(Theme.Navy, radius: 40)).Rect;
        return frame.Object.Add(new TripleItMultiplierBarView { arrow = frame.AddIcon("pointer").Rect });
    }

    /// <summary>The multiplier below the pointer swells for a moment, with a chime.</summary>
    public void ShowHit()
    {
        factors[Field].Transform.Punch(1.35f, 0.08f, 0.22f);
        HapticService.PlayType(HapticType.Light);
        Play(SoundPresetId.Countdown);
    }

    protected override void OnEnabled()
    {
        isFrozen = false;
        if (segments != Settings.Segments)
            MakeFields();

        sweep = World.Get<Tweens>().Value(0, 1, Settings.SweepDuration, Place).WithEase(Settings.SweepEase)
            .Forever(LoopKind.BackAndForth).Unscaled();
        Place(0);
    }

    protected override void OnDisabled() => sweep?.Kill();

    private static float PlaceOf(float position) => Rim + EdgePadding + (position * SweepWidth);

    private void MakeFields()
    {
        fields?.Object.Destroy();
        fields = Rect.NewChild("Fields").Fill();
        fields.Transform.SiblingIndex = 0;
        segments = Settings.Segments;
        CurrentMultiplier = segments[0];
        factors = [.. segments.Select((_, index) => AddField(fields, index))];
    }

    /// <summary>The fields end exactly where the pointer enters the next one. So those at the ends are a little wider.</summary>
    private Label AddField(UiRect parent, int index)
    {
        var left = index == 0 ? Rim : Edge(index);
        var right = index == segments.Count - 1 ? Width - Rim : Edge(index + 1);
        var (multiplier, isBest) = (segments[index], segments[index] == BestMultiplier);
        var tone = isBest ? Tone.Yellow : multiplier > segments.Min() ? Tone.Green : Tone.Blue;
        var field = parent.AddImage("Field", new BoxSprite(tone.Top, tone.Bottom, radius: 26)).Rect;
        field.At(left + (Gap / 2), Rim, right - left - Gap, Height - (2 * Rim));
        var factor = field.AddText("Factor", GameUtility.FormatMultiplier((float)multiplier), Theme.Text(isBest ? 78 : 58));
        factor.SmallestSize = 24;
        return factor;

        float Edge(int before) => PlaceOf((float)before / segments.Count);
    }

    private void Place(float share)
    {
        position = share;
        arrow.Around(PlaceOf(position), -12, 96, 96);
        var multiplier = TripleItMultiplierSegments.MultiplierAt(position, segments);
        if (multiplier == CurrentMultiplier)
            return;

        CurrentMultiplier = multiplier;
        Play(SoundPresetId.Tick);
        MultiplierChanged?.Invoke();
    }

    /// <summary>Softly, since it goes on as long as the player hesitates.</summary>
    private void Play(SoundPresetId sound) =>
        SoundService.Play(sound, volume: 0.7f, SoundScale.PitchAt(segments.Distinct().Count(worse => worse < CurrentMultiplier)));
}
