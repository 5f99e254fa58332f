/*
 * Checks how a parts profile decides which slots are worn at a level, and where the provider takes
 * its profile from. The first two tests build profiles in memory and call them directly. The last
 * writes settings files to a temporary folder and lets an UpgradeablePartsProfileProvider choose
 * among them, with TestStats supplying the player's levels.
 */
using System.Diagnostics.CodeAnalysis;
using Engine.Content;
using Game.Levels;
using Game.Tests.Whirlix.Launch;
using Kestrun.Whirlix;
using Kestrun.Whirlix.UpgradeableParts;
using Scriptables;

namespace Game.Tests.Whirlix;

public sealed class PartProfileTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so no case sees the files of another.
    /// </summary>
    private readonly DirectoryInfo content = Directory.CreateTempSubdirectory();

    public void Dispose() => content.Delete(recursive: true);

    [Theory]
    [InlineData(0, "Pin Core")]
    [InlineData(4, "Pin Core")]
    [InlineData(5, "Pin Wing1")]
    [InlineData(10, "Pin Blades Wing2")]
    public void Of_a_group_only_the_newest_part_is_worn(int level, string slots)
    {
        // A blank group means none, and spaces around a name don't count, so " disc " and "disc"
        // are one group. At level 5, Wing1 takes the place of Core. Wing2 stands before both in
        // the list and still wins at level 10, so the unlock level decides and not the order.
        var profile = new UpgradeablePartsProfileSO
        {
            Slots = [Row("Pin", 0, " "), Row("Wing2", 10, "disc"), Row("Core", 0, "disc"), Row("Wing1", 5, " disc "), Row("Blades", 10)],
        };

        var worn = profile.SelectActiveSlots(level).Select(index => profile.Slots[index].Slot);

        Assert.Equal(slots.Split(' ').Order(), worn.Order());
    }

    [Theory]
    [InlineData(5, 2, "0 0 0 5 7 0")]
    [InlineData(1, 0, "0 1 2 3 7 0")]
    [InlineData(-4, -4, "0 1 2 3 7 0")]
    public void Parts_come_at_once_at_their_level_or_by_their_place_in_the_list(int interval, int startCount, string levels)
    {
        // The level 99 must have no effect here, since this rule reckons from the index.
        var byPlace = Row("Pin", 99) with { UnlockRule = UpgradeablePartSlotUnlockRule.MilestoneFromIndex };
        var profile = new UpgradeablePartsProfileSO
        {
            UnlockInterval = interval,
            StartUnlockedSlotCount = startCount,
            Slots = [byPlace, byPlace, byPlace, byPlace, Row("Pin", 7), byPlace with { UnlockRule = UpgradeablePartSlotUnlockRule.UnlockedAtStart }],
        };

        // With interval 5 and two slots at the start, index 2 still comes at 0 and index 3 at (3 -
        // 2) * 5 = 5. Negative values act like an interval of 1 and a start count of 0. Pin keeps
        // its own level of 7.
        Assert.Equal(levels, string.Join(' ', Enumerable.Range(0, profile.Slots.Count).Select(profile.GetSlotUnlockLevel)));
        // Indices 1 and 2 are left out because their levels differ between the rows. The rest must
        // be the same for each row.
        Assert.Equal([0, 5], profile.SelectActiveSlots(0).Where(slot => slot is 0 or > 2));
    }

    [Theory]
    [InlineData("Variant", "Level", "Levels", "Devices", 1)]
    [InlineData(null, "Level", "Levels", "Devices", 2)]
    [InlineData(null, "Forgotten", "Levels", "Devices", 3)]
    [InlineData(null, " ", "", "Devices", 4)]
    [InlineData(null, "", "", "", 5)]
    public void A_profile_comes_from_the_first_place_that_names_one(string? variant, string level, string levels, string devices, int id)
    {
        // The order gives the ids 1 to 6, which tell the profiles apart. "Forgotten" is missing on
        // purpose: a level that names it has no file to offer, and the next place is asked.
        string[] names = ["Variant", "Level", "Levels", "Devices", "Spinner1", "Launcher2"];
        for (var i = 0; i < names.Length; i++)
            Write($"{names[i]}_UpgradeableParts",
                $$"""{ "id": {{i + 1}}, "testUpgradeLevelActive": {{(i == 0 ? "true" : "false")}}, "testUpgradeLevel": 7 }""");

        Write("ActiveDeviceSettings", $$"""{ "spinnerPartsProfile": "{{Key(devices)}}" }""");
        var provider = new UpgradeablePartsProfileProvider(
            new SettingsStore(new ContentIndex(content.FullName)),
            new TestStats { Level = new WhirlixStatsSO { SpinnerPartsProfile = Key(level) }, SpinnerLevel = 3, LauncherLevel = 4 },
            new OneVariant(variant is null ? null : Key(variant)),
            levels: new LevelSettingsSO { DefaultSpinnerPartsProfile = Key(levels) });

        // No place names a profile for the launcher, so it falls back to Launcher2, with id 6.
        Assert.Equal((id, 6), (provider.GetSpinnerProfile().Id, provider.GetLauncherProfile().Id));
        // The first of them shows designers another level than the player's.
        Assert.Equal((id == 1 ? 7 : 3, 4), (provider.GetSpinnerUpgradeLevel(), provider.GetLauncherUpgradeLevel()));

        // Blank names stay as they are, because they stand for a place that names nothing.
        static string Key(string name) => string.IsNullOrWhiteSpace(name) ? name : $"WhirlixSettings/{name}_UpgradeableParts";
    }

    private static UpgradeablePartSlotEntry Row(string slot, int level, string group = "") =>
        new() { Slot = slot, Part = "whirlix/Spinner_Red_Knob", UnlockLevel = level, ExclusiveGroup = group };

    private void Write(string settings, string json)
    {
        // The subfolder is the first half of the key, so "WhirlixSettings/Level_UpgradeableParts"
        // leads to the file written here.
        var folder = content.CreateSubdirectory("settings/WhirlixSettings");
        File.WriteAllText(Path.Combine(folder.FullName, settings + ".json"), json);
    }

    private sealed class OneVariant(string? path) : ISpinnerAbPartsResolver
    {
        public int GetFunnelSlotCount() => 0;

        /// <summary>
        /// Sets the out parameter and answers in one step: a null path means that there is no
        /// variant.
        /// </summary>
        public bool TryGetFunnelProfile(int slot, [NotNullWhen(true)] out string? profile) => (profile = path) is not null;
    }
}
