using Engine.Content;
using Engine.Localization;
using Engine.Motion;
using Engine.Preferences;
using Kestrun.Whirlix.UpgradeableParts;
using Kestrun.Whirlix.UpgradePresentation;

namespace Game.Tests.Upgrades;

public sealed class PresentationTests
{
    private readonly ContentIndex index = new(ContentIndex.FindFolder());

    [Theory]
    [InlineData(0, 1, UpgradePresentationKind.Minor, null)]
    [InlineData(4, 5, UpgradePresentationKind.MilestoneVisual, "Wing1")]
    [InlineData(9, 10, UpgradePresentationKind.MilestoneVisual, "Blades")]
    [InlineData(5, 4, UpgradePresentationKind.MilestoneVisual, "Core")]
    [InlineData(10, 5, UpgradePresentationKind.MilestoneVisual, null)]
    public void An_upgrade_that_changes_parts_is_a_milestone_and_shows_the_last_new_one(
        int from, int to, UpgradePresentationKind kind, string? shown)
    {
        var profile = new UpgradeablePartsProfileSO
        {
            Slots = [Row("Core", 0, "disc"), Row("Wing1", 5, "disc"), Row("Pin", 10), Row("Blades", 10)],
        };

        var upgrade = new UpgradePresentationContext(UpgradeableDeviceKind.Spinner, from, to, profile, Shell: null);

        Assert.Equal((kind, shown), (upgrade.Kind, upgrade.FocusPart?.Slot));
    }

    [Theory]
    [InlineData(5, 1, 2)]
    [InlineData(6, -1, 4, 3)]
    [InlineData(7, -1)]
    public void A_part_that_replaces_another_is_swapped_and_the_last_of_several_new_ones_comes_first(int upgrade, int outgoing, params int[] incoming)
    {
        var profile = new UpgradeablePartsProfileSO
        {
            Slots =
            [
                Row("Core", 0), Row("Wing1", 0, "disc "), Row("Wing2", 5, "disc"), Row("Pin", 6), Row("Blades", 6, "blades"),
            ],
        };

        var plan = PartChangePlan.Of(new UpgradePresentationContext(UpgradeableDeviceKind.Spinner, upgrade - 1, upgrade, profile, Shell: null));

        Assert.Equal([outgoing, .. incoming], [plan?.OutgoingSlotIndex ?? -1, .. plan?.IncomingSlotIndices ?? []]);
    }

    [Fact]
    public void Every_part_that_an_upgrade_brings_has_a_name_in_the_players_language()
    {
        var settings = new SettingsStore(index);
        var names = new UpgradePartDisplayNames(new Texts(index, new PreferenceStore(), "de"));
        var brought = from key in settings.Keys<UpgradeablePartsProfileSO>()
                      let profile = settings.Get<UpgradeablePartsProfileSO>(key)
                      from level in Enumerable.Range(1, 10)
                      let upgrade = new UpgradePresentationContext(profile.DeviceKind, level - 1, level, profile, Shell: null)
                      let part = upgrade.FocusPart
                      where part is not null
                      select (Model: UpgradePartDisplayNames.HumanizePartName(part.Part), Name: names.GetDisplayName(upgrade));

        Assert.NotEmpty(brought);
        Assert.DoesNotContain(brought, part => part.Name == part.Model);
    }

    [Fact]
    public void There_is_a_file_for_each_burst_that_a_profile_names()
    {
        var settings = new SettingsStore(index);
        var named = settings.Keys<UpgradeablePartsProfileSO>().SelectMany(key => settings.Get<UpgradeablePartsProfileSO>(key).Slots)
            .Select(static part => part.PresentationParticle).Where(static burst => burst.Length > 0).Distinct().ToList();

        Assert.NotEmpty(named);
        Assert.Empty(named.Except(settings.Keys<MilestoneBurstSO>()));
    }

    [Fact]
    public void Each_device_keeps_its_own_defaults_for_what_the_settings_leave_out()
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(
            file,
            """{ "launcherBloom": { "openDuration": 2, "closeEase": "OutCubic" }, "launcherScalePunchOverride": { "peakScale": 1.5 } }""");
        var catalog = ContentJson.Read<UpgradePresentationCatalogSO>(new ContentFile("catalog", file));
        File.Delete(file);

        Assert.Equal(new LauncherBloomPresentationSettings { OpenDuration = 2, CloseEase = Ease.OutCubic }, catalog.LauncherBloom);
        Assert.Equal((0.25f, 0.55f), (catalog.LauncherBloom?.IntroLiftLocalY, catalog.SpinnerBloom?.IntroLiftLocalY));
        Assert.Equal(1.5f, catalog.GetMinorScalePunch(UpgradeableDeviceKind.Launcher).PeakScale);
        Assert.Equal(1.04f, catalog.GetMinorScalePunch(UpgradeableDeviceKind.Spinner).PeakScale);
    }

    [Theory]
    [InlineData(1, 0.5f, 0.5f)]
    [InlineData(2, 0.5f, 1)]
    [InlineData(2, -1, 0)]
    [InlineData(-3, 1, 0.01f)]
    public void A_bloom_can_be_slowed_down_but_never_stands_still(float multiplier, float seconds, float scaled) =>
        Assert.Equal(scaled, new SpinnerBloomPresentationSettings { DurationMultiplier = multiplier }.ScaledDuration(seconds));

    private static UpgradeablePartSlotEntry Row(string slot, int level, string group = "") =>
        new() { Slot = slot, Part = "whirlix/Spinner_Red_Knob", UnlockLevel = level, ExclusiveGroup = group };
}
