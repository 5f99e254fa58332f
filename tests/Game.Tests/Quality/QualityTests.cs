using Engine.Content;
using Engine.Graphics;
using Engine.Platform;
using Engine.Preferences;
using Utilities;
using Utilities.Quality;

namespace Game.Tests.Quality;

public sealed class QualityTests : IDisposable
{
    private readonly GameWorld world = new();
    private readonly Screen screen = new();
    private readonly ContentIndex index = new(ContentIndex.FindFolder());

    public QualityTests()
    {
        world.AddModule(new SettingsStore(index));
        world.AddModule(new PreferenceStore());
        world.AddModule(screen);
        world.AddModule(new Application { Name = "Test", Version = "2.1", DataFolder = "", ContentFolder = "" });
        world.AddModule<TimeProvider>(new TestDay());
    }

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData("llvmpipe (LLVM 15.0.6, 256 bits)", 64000, 50, QualityLevel.Low)]
    [InlineData("GeForce 210/PCIe/SSE2", 16000, 40, QualityLevel.Low)]
    [InlineData("Intel(R) HD Graphics 4000", 16000, 40, QualityLevel.Low)]
    [InlineData("Mali-G52", 3000, 45, QualityLevel.Low)]
    [InlineData("AMD Radeon R5 230", 16000, 50, QualityLevel.Low)]
    [InlineData("", 2000, 40, QualityLevel.Low)]
    [InlineData("AMD Radeon R7 240 Series", 16000, 50, QualityLevel.Medium)]
    [InlineData("NVIDIA GeForce 920M/PCIe/SSE2", 16000, 50, QualityLevel.Medium)]
    [InlineData("NVIDIA GeForce MX110/PCIe/SSE2", 32000, 50, QualityLevel.Medium)]
    [InlineData("Quadro K620/PCIe/SSE2", 32000, 50, QualityLevel.Medium)]
    [InlineData("Mesa Intel(R) UHD Graphics 620 (KBL GT2)", 16000, 50, QualityLevel.Medium)]
    [InlineData("Intel(R) Iris(R) Xe Graphics", 16000, 50, QualityLevel.MidHigh)]
    [InlineData("Mesa Intel(R) Arc(tm) Graphics (MTL)", 32000, 50, QualityLevel.MidHigh)]
    [InlineData("AMD Radeon Graphics (radeonsi, renoir, LLVM 15.0.7)", 16000, 50, QualityLevel.MidHigh)]
    [InlineData("AMD Radeon(TM) RX Vega 11 Graphics", 16000, 50, QualityLevel.MidHigh)]
    [InlineData("AMD Radeon(TM) Vega 8 Graphics", 16000, 50, QualityLevel.MidHigh)]
    [InlineData("Adreno (TM) 650", 8000, 50, QualityLevel.MidHigh)]
    [InlineData("NVIDIA GeForce GTX 1050/PCIe/SSE2", 16000, 50, QualityLevel.MidHigh)]
    [InlineData("AMD Radeon RX 560 Series", 16000, 50, QualityLevel.MidHigh)]
    [InlineData("NVIDIA GeForce RTX 3060/PCIe/SSE2", 8000, 50, QualityLevel.High)]
    [InlineData("AMD Radeon RX 6600 (radeonsi, navi23, LLVM 15.0.7)", 16000, 50, QualityLevel.High)]
    [InlineData("Intel(R) Arc(TM) A770 Graphics", 16000, 50, QualityLevel.High)]
    [InlineData("Apple M1", 8000, 40, QualityLevel.High)]
    public void A_machine_gets_what_it_can_draw(string graphics, int memoryMb, int shaderLevel, QualityLevel expected)
    {
        world.AddModule(new SystemInfo { GraphicsName = graphics, MemoryMb = memoryMb, ShaderLevel = shaderLevel });
        // Whatever the window.
        screen.Resize(3840, 2160);

        Assert.Equal(expected, new QualityController(world).CurrentTier);
    }

    [Theory]
    [InlineData(QualityLevel.High, QualityLevel.High, true)]
    [InlineData(QualityLevel.High, QualityLevel.Low, false)]
    [InlineData(QualityLevel.Medium, QualityLevel.Medium, true)]
    [InlineData(QualityLevel.Medium, QualityLevel.Low, false)]
    [InlineData(QualityLevel.LowMid, QualityLevel.High, false)]
    [InlineData(QualityLevel.Low, QualityLevel.High, false)]
    public void Grass_casts_shadows_only_above_the_cheapest_tier_of_a_good_machine(QualityLevel machine, QualityLevel wish, bool expected)
    {
        using var folder = new TestFolder();
        var preset = """{ "pipeline": { "grass": { "castsShadows": true } } }""";
        var tiers = string.Join(", ", Enum.GetNames<QualityLevel>().Select(tier => $"\"{tier}\": {preset}"));
        index.Replace("GameSettings/QualityPresets", folder, $"{{ \"tiers\": {{ {tiers} }} }}");

        var quality = new QualityController(world, forced: machine);
        quality.SetUserTierOverride(wish);

        Assert.Equal(expected, RenderScene.Of(world).Pipeline.Grass.CastsShadows);
    }

    [Theory]
    [InlineData("Adreno (TM) 650", 8000, 50, 1080, 2400, "score 64.7")]
    [InlineData("Mali-G52", 3000, 45, 720, 1600, "score 26.8")]
    public void The_score_counts_all_that_is_known_of_a_machine(string graphics, int memoryMb, int shaderLevel, int width, int height, string score)
    {
        var system = new SystemInfo { GraphicsName = graphics, MemoryMb = memoryMb, ShaderLevel = shaderLevel, HasAstc = true };
        var settings = world.Settings<QualityDeviceTierSettingsSO>();

        Assert.Contains(score, QualityDeviceTierEvaluator.Evaluate(system, (width, height), settings).Reason);
    }

    /// <param name="kept">A part of what the last start has left.</param>
    /// <param name="found">What stands there today.</param>
    [Theory]
    [InlineData("{", "{", 90, QualityLevel.MidHigh)]
    [InlineData("{", "{", 91, QualityLevel.Low)]
    [InlineData("2.1", "2.0", 0, QualityLevel.Low)]
    [InlineData("llvmpipe", "GeForce", 0, QualityLevel.Low)]
    [InlineData("8000", "4000", 0, QualityLevel.Low)]
    [InlineData("\"tier\":3", "\"tier\":5", 0, QualityLevel.Low)]
    [InlineData("{", "", 0, QualityLevel.Low)]
    public void A_machine_keeps_its_tier_until_something_about_it_changes(string kept, string found, int days, QualityLevel expected)
    {
        const string key = "QC_TIER_CACHE_V4";
        var preferences = world.Get<PreferenceStore>();
        world.AddModule(new SystemInfo { GraphicsName = "llvmpipe", MemoryMb = 8000 });
        _ = new QualityController(world, forced: QualityLevel.High);
        Assert.False(preferences.Has(key));
        Assert.Equal(QualityLevel.Low, new QualityController(world).BaseTier);
        var now = new DateTimeOffset(TestDay.Noon);

        preferences.SetString(key, preferences.GetString(key)
            .Replace("\"tier\":0", "\"tier\":3")
            .Replace($"{now.ToUnixTimeSeconds()}", $"{now.AddDays(-days).ToUnixTimeSeconds()}")
            .Replace(kept, found));

        Assert.Equal(expected, new QualityController(world).BaseTier);
    }

    [Fact]
    public void Designers_who_sort_machines_anew_see_it_at_the_next_start()
    {
        world.AddModule(new SystemInfo { GraphicsName = "llvmpipe" });
        Assert.Equal(QualityLevel.Low, new QualityController(world).BaseTier);
        using var folder = new TestFolder();
        index.Replace("GameSettings/QualityDeviceTierSettings", folder, """{ "graphics": [{ "names": ["llvmpipe"], "minBaseTier": "High" }] }""");
        world.Get<SettingsStore>().Forget();

        Assert.Equal(QualityLevel.High, new QualityController(world).BaseTier);
    }

    [Fact]
    public void A_changed_preset_counts_at_once_and_one_of_another_tier_leaves_what_is_tried()
    {
        world.AddModule(new SystemInfo());
        var (quality, scene) = (new QualityController(world, forced: QualityLevel.High), RenderScene.Of(world));
        using var folder = new TestFolder();
        Write("""{ "tiers": { "High": { "pipeline": { "shadowDistance": 70 } } } }""");
        Assert.Equal((70, 70), (scene.Pipeline.ShadowDistance, quality.Preset.Pipeline.ShadowDistance));

        scene.Pipeline = scene.Pipeline with { ShadowDistance = 300 };
        Write("""{ "tiers": { "Low": { "megapixels": 1 }, "High": { "pipeline": { "shadowDistance": 70 } } } }""");
        Assert.Equal(300, scene.Pipeline.ShadowDistance);

        Write("""{ "applyPipelineAtStartup": false, "tiers": { "High": { "terrainPixelError": 5, "pipeline": { "shadowDistance": 70 } } } }""");
        Assert.Equal((new PipelineSettings().ShadowDistance, 5), (scene.Pipeline.ShadowDistance, quality.Preset.TerrainPixelError));

        void Write(string presets)
        {
            index.Replace("GameSettings/QualityPresets", folder, presets);
            world.Get<SettingsStore>().ReadAnew();
        }
    }

    [Fact]
    public void The_players_choice_counts_at_once_and_after_a_restart()
    {
        world.AddModule(new SystemInfo { GraphicsName = "llvmpipe" });
        var quality = new QualityController(world);
        var cheapest = RenderScene.Of(world).Pipeline;

        quality.SetUserTierOverride(QualityLevel.Medium);

        Assert.NotSame(cheapest, RenderScene.Of(world).Pipeline);
        Assert.Equal(QualityLevel.Medium, new QualityController(world).CurrentTier);
        Assert.Equal(QualityLevel.High, new QualityController(world, forced: QualityLevel.High).CurrentTier);
    }

    [Fact]
    public void What_is_tried_for_a_while_leaves_no_trace()
    {
        world.AddModule(new SystemInfo { GraphicsName = "llvmpipe" });
        var quality = new QualityController(world);
        var usual = RenderScene.Of(world).Pipeline with { };
        RenderScene.Of(world).Pipeline.ShadowDistance = 300;

        quality.SetUserTierOverride(QualityLevel.High, persist: false);

        Assert.Equal(QualityLevel.Medium, quality.CurrentTier);
        quality.SetUserTierOverride(QualityLevel.Low, persist: false);
        Assert.Equal(usual, RenderScene.Of(world).Pipeline);
        Assert.False(world.Get<PreferenceStore>().Has("QC_USER_TIER_OVERRIDE_V1"));
    }

    [Fact]
    public void Testers_see_what_other_machines_offer_and_the_players_choice_stays_where_they_offer_it()
    {
        world.AddModule(new SystemInfo { GraphicsName = "llvmpipe" });
        var quality = new QualityController(world);
        var told = new List<QualityLevel>();
        quality.TierChanged += told.Add;
        quality.SetUserTierOverride(QualityLevel.Medium);

        quality.SetBaseTierManually(QualityLevel.High);
        Assert.Equal([QualityLevel.Low, QualityLevel.MidHigh, QualityLevel.High], quality.AllowedTiers);
        quality.SetBaseTierManually(QualityLevel.Medium, keepUserOverrideIfValid: false);
        quality.SetBaseTierManually(QualityLevel.LowMid);
        quality.ApplyEditorQaAllowedWindow();
        Assert.Equal([QualityLevel.Low, QualityLevel.Medium, QualityLevel.High], quality.AllowedTiers);
        quality.SetUserTierOverride(QualityLevel.Low);
        quality.ClearUserTierOverride();

        Assert.Equal("Medium High Medium Medium Medium Low Low", string.Join(' ', told));
        Assert.Equal(QualityLevel.Low, new QualityController(world).CurrentTier);
    }

    [Fact]
    public void Even_on_a_fast_machine_the_player_can_choose_the_cheapest_tier()
    {
        world.AddModule(new SystemInfo { GraphicsName = "NVIDIA GeForce RTX 3060/PCIe/SSE2" });

        new QualityController(world).SetUserTierOverride(QualityLevel.Low);

        Assert.Equal(QualityLevel.Low, new QualityController(world).CurrentTier);
    }

    [Theory]
    [InlineData("NVIDIA GeForce RTX 3060/PCIe/SSE2", QualityLevel.LowMid, QualityLevel.High)]
    [InlineData("Mesa Intel(R) UHD Graphics 620 (KBL GT2)", QualityLevel.High, QualityLevel.Medium)]
    public void A_choice_that_another_machine_offered_is_none(string graphics, QualityLevel chosen, QualityLevel expected)
    {
        world.AddModule(new SystemInfo { GraphicsName = graphics, MemoryMb = 16000, ShaderLevel = 50 });
        world.Get<PreferenceStore>().SetInt("QC_USER_TIER_OVERRIDE_V1", (int)chosen);

        Assert.Equal(expected, new QualityController(world).CurrentTier);
    }

    [Fact]
    public void A_larger_window_costs_no_more_pixels()
    {
        world.AddModule(new SystemInfo());
        var quality = new QualityController(world, forced: QualityLevel.Low);
        var scene = RenderScene.Of(world);
        scene.Pipeline = scene.Pipeline with { ShadowDistance = 300 };

        screen.Resize(1080, 2400);

        var scale = scene.Pipeline.RenderScale;
        Assert.Equal(quality.Preset.Megapixels * 1e6f, 1080 * 2400 * scale * scale, 10f);
    }

    [Fact]
    public void Every_tier_has_its_preset()
    {
        var presets = world.Settings<QualityPresetsSO>().Tiers;

        Assert.Equal(Enum.GetValues<QualityLevel>(), presets.Keys.Order());
    }
}
