using Engine.Localization;
using Engine.Motion;
using Engine.UI;
using Game.Economy;
using Game.UI;
using Kestrun.Whirlix;
using QL.Sound;

namespace Game.Idle;

/// <summary>Tells at the launch what the upgrades since the last one have changed, or nobody would notice a little less drag.</summary>
public sealed class UpgradeGains : UiComponent
{
    private const float Width = 430;
    private const float ChipHeight = 74;
    private const float Gap = 8;
    private const float FirstSeconds = 0.3f;
    private const float SecondsBetween = 0.16f;
    private const float PopSeconds = 0.22f;
    private const float ReadSeconds = 2.4f;
    private const float FadeSeconds = 0.3f;

    private readonly List<(Image Plate, Label Text)> chips = [];
    private CanvasGroup group = null!;
    private Texts texts = null!;
    private Reading? last;
    private Sequence? motion;

    [Inject]
    public IWhirlixLaunchDisplayProvider Launch { get; set; } = null!;

    [Inject]
    public IWhirlixSpinDisplayProvider Spin { get; set; } = null!;

    [Inject]
    public IWhirlixStatsProvider Stats { get; set; } = null!;

    [Inject]
    public ILevelSettingsProvider Income { get; set; } = null!;

    [Inject]
    public IPlayerBoostProvider Boosts { get; set; } = null!;

    [Inject]
    public SpeedUnit SpeedUnit { get; set; } = null!;

    /// <summary>Between the speed and the booster.</summary>
    public static UpgradeGains Add(UiRect screen)
    {
        var column = screen.NewChild("Upgrade gains").At(340, 1560, Width, 4 * (ChipHeight + Gap));
        var gains = screen.Object.Add(new UpgradeGains { group = column.Object.Add<CanvasGroup>() });
        gains.group.BlocksPointer = false;
        gains.AddChip(column, Tone.Blue, "launcher");
        gains.AddChip(column, Tone.Red, "spinner");
        gains.AddChip(column, Tone.Purple, "income");
        gains.AddChip(column, Tone.Red, "rocket");
        return gains;
    }

    protected override void OnCreated() => texts = World.Get<Texts>();

    protected override void OnEnabled()
    {
        CurrentWhirlix.Instance.PhaseChanged += Follow;
        CurrentWhirlix.Instance.RunReset += Clear;
        last ??= Read();
        Clear();
    }

    protected override void OnDisabled()
    {
        CurrentWhirlix.Instance.PhaseChanged -= Follow;
        CurrentWhirlix.Instance.RunReset -= Clear;
        Clear();
    }

    private void AddChip(UiRect column, Tone tone, string icon)
    {
        var plate = column.AddImage(icon, new BoxSprite(tone.Top, tone.Bottom, radius: ChipHeight / 2, rim: 5));
        plate.Rect.At(0, 0, Width, ChipHeight);
        plate.Rect.AddIcon(icon).Rect.Around(44, ChipHeight / 2, 92, 92);
        var text = plate.Rect.AddText("Gain", "", Theme.Text(44));
        text.SmallestSize = 28;
        text.Rect.Fill(left: 88, right: 24);
        chips.Add((plate, text));
    }

    private void Follow(WhirlixPhase phase)
    {
        if (phase != WhirlixPhase.Spinning)
            return;

        var (before, now) = (last, Read());
        last = now;
        if (before is { } old && now is { } current && old.Stats == current.Stats)
            Show([GainOfLaunch(old, current), GainOfSpin(old, current), GainOfIncome(old, current), GainOfBoost(old, current)]);
    }

    private Reading? Read() => Stats.GetCurrentStats() is not { } stats ? null : new Reading(
        stats,
        Speed.ToKmh(Launch.GetLaunchDisplayData(Stats.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Launcher)).LaunchSpeedMps),
        Spin.GetSpinDisplayData(Stats.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Spinner)).Drag,
        Income.CurrentIncomeMultiplier(),
        Boosts.GetBoost(evenIfLocked: false)?.SpeedBonusKmh ?? 0);

    private string GainOfLaunch(Reading old, Reading now) => GainOfSpeed(now.LaunchKmh - old.LaunchKmh);

    private string GainOfSpin(Reading old, Reading now) =>
        now.Drag < old.Drag ? texts.Get("Run/LessDrag", ("Drag", (old.Drag - now.Drag).ToString(CultureInfo.CurrentCulture))) : "";

    private string GainOfIncome(Reading old, Reading now) => now.Income > old.Income ? IncomeFormulas.FormatMultiplier(now.Income) : "";

    private string GainOfBoost(Reading old, Reading now) => GainOfSpeed(now.BoostKmh - old.BoostKmh);

    private string GainOfSpeed(float kmh) => SpeedUnit.FromKmh(kmh) is >= 0.05f and var gain ? $"+{gain:0.#} {SpeedUnit.Name}" : "";

    /// <summary>One text for each chip; those without stay away, and the others move together at the bottom.</summary>
    private void Show(string[] gains)
    {
        Clear();
        var count = gains.Count(static gain => gain.Length > 0);
        if (count == 0)
            return;

        group.Alpha = 1;
        motion = World.Get<Tweens>().Sequence().Unscaled().LinkedTo(Object);
        var shown = 0;
        for (var i = 0; i < gains.Length; i++)
        {
            if (gains[i].Length > 0)
                PopIn(i, gains[i], shown++, count);
        }

        motion.AppendPause(ReadSeconds).Append(group.FadeTo(0, FadeSeconds)).OnComplete(Clear);
    }

    private void PopIn(int index, string gain, int place, int count)
    {
        var (plate, text) = chips[index];
        text.Text = gain;
        plate.Object.IsActiveSelf = true;
        plate.Transform.LocalScale = Vector3.Zero;
        plate.Rect.At(0, (chips.Count - count + place) * (ChipHeight + Gap), Width, ChipHeight);
        var start = FirstSeconds + (place * SecondsBetween);
        motion!.Insert(start, plate.Transform.ScaleTo(1, PopSeconds).WithEase(Ease.OutBack));
        motion.InsertCall(start, () => SoundService.Play(SoundPresetId.UpgradeStep, pitch: SoundScale.PitchAt(place)));
    }

    private void Clear()
    {
        motion?.Kill();
        motion = null;
        foreach (var (plate, _) in chips)
            plate.Object.IsActiveSelf = false;
    }

    /// <param name="Stats">Of the level. On another one nothing can be compared.</param>
    private readonly record struct Reading(WhirlixStatsSO Stats, float LaunchKmh, int Drag, float Income, float BoostKmh);
}
