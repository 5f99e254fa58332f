/*
 * Checks that the sounds, icons and screen templates which the shipped settings name are there,
 * and that each upgrade is worth its price. No game runs: the constructor gives a bare world a
 * content store and a settings store over the same index. The checks for files subtract what
 * exists from what is named, so a failure lists the missing names.
 */
using Engine.Audio;
using Engine.Content;
using Game.AssetLoading;
using Game.Economy;
using Game.Levels;
using QL.Sound;
using Scriptables;

namespace Game.Tests;

/// <summary>What settings name must exist, since the game only finds out when somebody asks for it.</summary>
public sealed class ShippedCatalogueTests
{
    private readonly GameWorld world = new();
    private readonly SettingsStore settings;

    public ShippedCatalogueTests()
    {
        var index = new ContentIndex(ContentIndex.FindFolder());
        world.AddModule(new ContentStore(index).AddEngineTypes());
        settings = world.AddModule(new SettingsStore(index));
    }

    [Fact]
    public void Every_sound_has_a_file()
    {
        var catalogue = settings.Get<SoundCatalogSO>();
        var keys = catalogue.OneShotPresets.Values.Concat(catalogue.ContinuousPresets.Values).Select(profile => profile.SoundKey);
        Assert.Empty(keys.Except(world.Get<ContentStore>().Keys<AudioClip>()));
    }

    [Fact]
    public void Every_older_name_of_a_sound_leads_to_the_one_that_is_still_called_so()
    {
        var catalogue = settings.Get<SoundCatalogSO>();
        // None stands for no sound and needs no entry; every other value must have one.
        Assert.All(Enum.GetValues<SoundType>().Where(static type => type != SoundType.None), type =>
        {
            var preset = catalogue.LegacySoundTypeMap[type];
            // The two are compared as texts because they are of different types.
            Assert.Equal(type.ToString(), preset.ToString());
            Assert.Contains(preset, catalogue.OneShotPresets);
        });
    }

    [Fact]
    public void Every_icon_that_is_named_for_something_exists()
    {
        var content = world.Get<ContentStore>().Index;
        var icons = content.Keys("icons/", ".png").Concat(content.Keys("icons/", ".svg"));
        var named = settings.Get<UISpriteMappingSO>();
        Assert.Empty(named.RewardSprites.Values
            .Concat(named.ChallengeIcons.Values).Concat(named.LeaderboardCups.Values).Concat(named.Sprites.Values).Except(icons));
    }

    [Theory]
    [InlineData(EconomyVariants.Default)]
    [InlineData(EconomyVariants.A)]
    public void Every_upgrade_on_sale_gives_something(string variant)
    {
        var tables = LevelSettingsSO.Load(settings);
        // Goes up to the highest level that any of the stats allows, so no table is checked too
        // briefly.
        var levels = Enumerable.Range(1, tables.WhirlixStatsByLevelId.Values.Max(stats => stats.GetMaxUpgradeLevel()));
        IEnumerable<float>[] gains =
        [
            levels.Select(level => UpgradeTables.PowerAtLevel(tables.GetLauncherTable(variant), level)),
            levels.Select(level => UpgradeTables.PowerAtLevel(tables.GetSpinnerTable(variant), level)),
            levels.Select(level => IncomeFormulas.IncomeMultiplier(tables.GetIncomeTable(variant), stats: null, level)),
        ];

        // Removing repeats and sorting leaves a list unchanged only if it rises at every step: 1,
        // 2, 2 becomes 1, 2 and fails, as does 1, 3, 2. A repeated value would be an upgrade that
        // is paid for and gives nothing.
        Assert.All(gains, gain => Assert.Equal(gain.Distinct().Order(), gain));
    }

    [Fact]
    public void Every_screen_has_a_template()
    {
        // Templates are looked up in the asset group by key, the same key that the screen settings
        // hold.
        var screens = AssetCatalogue.Create(world, typeof(WhirlixGame).Assembly)
            .GetAssetGroup(MirelleAPI.Scripts.Containers.AssetType.UIAsset, "UIAssets-UI-Assets");
        var keys = settings.Get<ScreenDataSO>().ScreenKeys.Values.Select(screen => screen.Key);
        Assert.Empty(keys.Except(screens.Container.Select(entry => entry.Key)));
    }
}
