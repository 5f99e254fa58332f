using Engine.Haptics;
using Engine.Motion;
using Engine.UI;
using Game.UI;
using QL.Haptic;
using QL.Sound;

namespace UI.Screens.Rewards.TripleItAb;

/// <summary>
/// A bar of multipliers, and a pointer that sweeps over it while it can be seen. It slows down at the ends and is fastest in the middle,
/// where the best multiplier is. One hears it tick from field to field, higher the better they are.
/// </summary>
public sealed class TripleItMultiplierBarView : UiComponent
{
    public const float Width = 860;
    public const float Height = 116;

    private const float SweepSeconds = 1.2f;
    private const float Rim = 12;
    private const float Gap = 6;

    /// <summary>How far before each end of the fields the pointer turns back.</summary>
    private const float EdgePadding = 24;

    private const float SweepWidth = Width - (2 * (Rim + EdgePadding));

    private static readonly Tone[] Tones = [Tone.Blue, Tone.Green, Tone.Yellow, Tone.Green, Tone.Blue];

    private UiRect arrow = null!;
    private Label[] factors = null!;
    private Tween? sweep;
    private float position;
    private bool isFrozen;

    public event Action? MultiplierChanged;

    /// <summary>That of the field below the pointer.</summary>
    public double CurrentMultiplier { get; private set; } = TripleItMultiplierSegments.Default[0];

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

    private int Field => TripleItMultiplierSegments.SegmentIndex(position, factors.Length);

    public static TripleItMultiplierBarView Add(UiRect parent)
    {
        var frame = parent.AddImage("MultiplierBar", new BoxSprite(Theme.Navy, radius: 40)).Rect;
        var segments = TripleItMultiplierSegments.Default;
        var factors = segments.Select((factor, i) => AddField(frame, i, segments.Count, GameUtility.FormatMultiplier((float)factor))).ToArray();
        return frame.Object.Add(new TripleItMultiplierBarView { arrow = frame.AddIcon("pointer").Rect, factors = factors });
    }

    /// <summary>The multiplier below the pointer swells for a moment, with a chime.</summary>
    public void ShowHit()
    {
        factors[Field].Transform.Punch(1.35f, 0.08f, 0.22f);
        HapticService.PlayType(HapticKind.Light);
        Play(SoundPresetId.Countdown);
    }

    protected override void OnEnabled()
    {
        isFrozen = false;
        sweep = World.Get<Tweens>().Value(0, 1, SweepSeconds, Place).WithEase(Ease.InOutQuad).Forever(LoopKind.BackAndForth).Unscaled();
        Place(0);
    }

    protected override void OnDisabled() => sweep?.Kill();

    /// <summary>The fields end exactly where the pointer enters the next one. So those at the ends are a little wider.</summary>
    private static Label AddField(UiRect frame, int index, int count, string factor)
    {
        var left = index == 0 ? Rim : Edge(index);
        var right = index == count - 1 ? Width - Rim : Edge(index + 1);
        var field = frame.AddImage("Field", new BoxSprite(Tones[index].Top, Tones[index].Bottom, radius: 26)).Rect;
        field.At(left + (Gap / 2), Rim, right - left - Gap, Height - (2 * Rim));
        return field.AddText("Factor", factor, Theme.Text(index == count / 2 ? 78 : 58));

        float Edge(int before) => PlaceOf((float)before / count);
    }

    private static float PlaceOf(float position) => Rim + EdgePadding + (position * SweepWidth);

    private void Place(float share)
    {
        position = share;
        arrow.Around(PlaceOf(position), -12, 96, 96);
        var multiplier = TripleItMultiplierSegments.MultiplierAt(position, TripleItMultiplierSegments.Default);
        if (multiplier == CurrentMultiplier)
            return;

        CurrentMultiplier = multiplier;
        Play(SoundPresetId.Tick);
        MultiplierChanged?.Invoke();
    }

    /// <summary>Softly, since it goes on as long as the player hesitates.</summary>
    private void Play(SoundPresetId sound) =>
        SoundService.Play(sound, volume: 0.7f, SoundScale.PitchAt(Math.Min(Field, factors.Length - 1 - Field)));
}
