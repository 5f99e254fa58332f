/*
 * Compares the upgrades of this launch with those saved at the last one and pops up a chip for
 * each kind that gained. Follow acts when the whirlix starts to spin: it loads the old record,
 * saves the new one, turns the two into four texts and hands them to Show, which builds one
 * sequence that pops in, waits, fades and clears. Enabling stores a first record, so that there is
 * one to compare with. SteeringHand reads IsTelling and makes way meanwhile.
 */
using Engine.Localization;
using Engine.Motion;
using Engine.UI;
using Game.Economy;
using Game.Levels;
using Game.UI;
using Kestrun.Whirlix;
using QL.Sound;
using QuarletSDK.ParameterSystem;
using Scriptables;

namespace Game.Idle;

/// <summary>
/// Tells at the launch what the upgrades since the last one have changed, or nobody would notice a little less drag. The last one may have been
/// days ago.
/// </summary>
public sealed class UpgradeGains : UiComponent
{
    private const string LastKey = "UpgradesOfLastLaunch";

    private const float Width = 430;
    private const float ChipHeight = 66;
    private const float Gap = 8;
    private const float FirstSeconds = 0.3f;
    private const float SecondsBetween = 0.16f;
    private const float PopSeconds = 0.22f;
    private const float ReadSeconds = 2.4f;
    private const float FadeSeconds = 0.3f;

    private readonly List<(Image Plate, Label Text)> chips = [];
    private CanvasGroup group = null!;
    private Texts texts = null!;
    private Sequence? motion;

    [Inject]
    public ILaunchPowerEvaluator Launch { get; set; } = null!;

    [Inject]
    public IWhirlixSpinDisplayProvider Spin { get; set; } = null!;

    [Inject]
    public IWhirlixStatsProvider Stats { get; set; } = null!;

    [Inject]
    public ILevelSettingsProvider Income { get; set; } = null!;

    [Inject]
    public LevelSettingsSO Boosts { get; set; } = null!;

    [Inject("BoosterUpgradeLevel")]
    public GenericParameter<int> Booster { get; set; } = null!;

    [Inject]
    public IIdleVisualLevelCounter Level { get; set; } = null!;

    [Inject]
    public SpeedUnit SpeedUnit { get; set; } = null!;

    /// <summary>
    /// The sequence doubles as the flag, so Clear has to set it to null when the fade has ended
    /// too.
    /// </summary>
    public bool IsTelling => motion is not null;

    /// <summary>Between the speed and the booster.</summary>
    public static UpgradeGains Add(UiRect screen)
    {
        var column = screen.NewChild("Upgrade gains").At(340, 1592, Width, 4 * (ChipHeight + Gap));
        // The component sits on the screen, while the group fades just the column with the chips.
        var gains = screen.Object.Add(new UpgradeGains { group = column.Object.Add<CanvasGroup>() });
        gains.group.BlocksPointer = false;
        // The order of these four is that of the texts in Follow, since Show pairs them by index.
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
        // Who comes with upgrades from before this was kept has launched with them.
        if (!SaveStore.HasKey(LastKey))
            SaveStore.Save(LastKey, Current());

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
        plate.Rect.AddIcon(icon).Rect.Around(44, ChipHeight / 2, 84, 84);
        var text = plate.Rect.AddText("Gain", "", Theme.Text(42));
        text.SmallestSize = 28;
        text.Rect.Fill(left: 88, right: 24);
        chips.Add((plate, text));
    }

    private void Follow(WhirlixPhase phase)
    {
        if (phase != WhirlixPhase.Spinning)
            return;

        var (before, now) = (SaveStore.LoadOrNew<LaunchedUpgrades>(LastKey), Current());
        // Records compare by value, so a launch with the same level and upgrades ends here.
        if (before == now)
            return;

        // Stored before anything is shown, so a gain is told once even if a reset cuts it short.
        SaveStore.Save(LastKey, now);
        // A new level begins with upgrades of its own.
        if (before.Level != now.Level)
            before = new LaunchedUpgrades { Level = now.Level };

        // On a new level that still has its first upgrades the texts come out empty, and Show
        // returns without a chip.
        Show([GainOfLaunch(before, now), GainOfSpin(before, now), GainOfIncome(before, now), GainOfBoost(before, now)]);
    }

    private LaunchedUpgrades Current() => new()
    {
        Level = Level.Current,
        Launcher = Stats.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Launcher),
        Whirlix = Stats.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Spinner),
        Income = Stats.GetCurrentUpgradeLevel(WhirlixUpgradeChannel.Income),
        Booster = Booster.Value,
    };

    private string GainOfLaunch(LaunchedUpgrades old, LaunchedUpgrades now) => GainOfSpeed(LaunchKmh(now) - LaunchKmh(old));

    /// <summary>
    /// The gain is old drag minus new: from 5 to 3 gives 2. Zero or less gives an empty text, which
    /// keeps the chip away.
    /// </summary>
    private string GainOfSpin(LaunchedUpgrades old, LaunchedUpgrades now) =>
        Spin.GetSpinDisplayData(old.Whirlix).Drag - Spin.GetSpinDisplayData(now.Whirlix).Drag is > 0 and var gain
            ? texts.Get("Run/LessDrag", ("Drag", gain.ToString(CultureInfo.CurrentCulture)))
            : "";

    /// <summary>
    /// Tells the whole multiplier now reached, not the difference to the old one.
    /// </summary>
    private string GainOfIncome(LaunchedUpgrades old, LaunchedUpgrades now) =>
        now.Income > old.Income ? IncomeFormulas.FormatMultiplier(Income.IncomeMultiplierAt(now.Income)) : "";

    private string GainOfBoost(LaunchedUpgrades old, LaunchedUpgrades now) => GainOfSpeed(BoostKmh(now) - BoostKmh(old));

    /// <summary>
    /// Old and new are evaluated with the same current stats, so the difference comes from the
    /// upgrade levels. The spinner's level goes in too, so upgrading it may also show on the
    /// launcher's chip.
    /// </summary>
    private float LaunchKmh(LaunchedUpgrades upgrades) =>
        Speed.ToKmh(Launch.Evaluate(upgrades.Launcher, upgrades.Whirlix, Stats.GetCurrentStats()).LaunchSpeed);

    /// <summary>
    /// A level without booster settings counts as 0, so the first one that has them shows its full
    /// power as gain.
    /// </summary>
    private float BoostKmh(LaunchedUpgrades upgrades) => Boosts.TryGetBoosterSettings(upgrades.Booster, out var boost) ? boost.Power : 0;

    /// <summary>
    /// One decimal is shown, and from 0.05 on it no longer rounds to +0. A loss gives no text
    /// either.
    /// </summary>
    private string GainOfSpeed(float kmh) => SpeedUnit.FromKmh(kmh) is >= 0.05f and var gain ? $"+{gain:0.#} {SpeedUnit.Name}" : "";

    /// <summary>One text for each chip; those without stay away, and the others move together at the bottom.</summary>
    private void Show(string[] gains)
    {
        Clear();
        var count = gains.Count(static gain => gain.Length > 0);
        if (count == 0)
            return;

        // An earlier fade-out leaves the group at 0.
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
        // Active but without size until its turn in the sequence.
        plate.Transform.LocalScale = Vector3.Zero;
        // With two gains among four chips, place 0 gets row 4 - 2 + 0 = 2 at y 148 and place 1 row
        // 3 at y 222, so the gaps stay at the top.
        plate.Rect.At(0, (chips.Count - count + place) * (ChipHeight + Gap), Width, ChipHeight);
        // Chips follow one another: place 0 at 0.3 s, place 1 at 0.46 s.
        var start = FirstSeconds + (place * SecondsBetween);
        motion!.Insert(start, plate.Transform.ScaleTo(1, PopSeconds).WithEase(Ease.OutBack));
        motion.InsertCall(start, () => SoundService.Play(SoundPresetId.UpgradeStep, pitch: SoundScale.PitchAt(place)));
    }

    /// <summary>
    /// Serves before a new show, at its end, on a reset and on enabling or disabling, so it must
    /// also work when nothing plays.
    /// </summary>
    private void Clear()
    {
        motion?.Kill();
        motion = null;
        foreach (var (plate, _) in chips)
            plate.Object.IsActiveSelf = false;
    }
}

/// <summary>What a launch was made with; by default what a level begins with.</summary>
[SavedRecord("LaunchedUpgrades")]
public sealed record LaunchedUpgrades
{
    /// <summary>As players count them.</summary>
    public int Level { get; init; }

    public int Launcher { get; init; } = UpgradeLevels.First;

    public int Whirlix { get; init; } = UpgradeLevels.First;

    public int Income { get; init; } = UpgradeLevels.First;

    public int Booster { get; init; }
}
