/*
 * Checks which leaf materials the applier gives to three trees: two shipped models and the
 * forced-low variant of the first. The constructor fills a world with settings, preferences, a
 * screen and content; the test then puts the applier into a scene and changes tier, settings and
 * remote text in turn. After each change Seen sums up the trees as words, so one tuple comparison
 * covers the three.
 */
using Engine.Content;
using Engine.Platform;
using Engine.Preferences;
using Game.Tests.Levels;
using Game.World.Scenery;
using Kestrun.LevelDesign;
using Utilities;

namespace Game.Tests.World;

public sealed class FoliageTests : IDisposable
{
    private const string CutOut = "cut out", Solid = "solid", Unlit = "solid and unlit";

    private readonly GameWorld world = new();
    private readonly TestFolder folder = new();
    private readonly ContentIndex index = new(ContentIndex.FindFolder());
    private readonly RemoteTexts remote = new();
    private readonly SceneryModel birch, cherry;
    private readonly TreeFoliageLowMaterialApplier foliage;

    public FoliageTests()
    {
        world.AddModule(new SettingsStore(index));
        world.AddModule(new PreferenceStore());
        world.AddModule(new Screen());
        var content = world.AddModule(new ContentStore(index).AddEngineTypes());
        (birch, cherry) = (SceneryModel.From(content.Load<Model>("plants/Birch"))!, SceneryModel.From(content.Load<Model>("plants/Cherry"))!);
        foliage = new TreeFoliageLowMaterialApplier([birch, cherry, birch.ForcedLow]) { Remote = remote };
    }

    public void Dispose()
    {
        world.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void Cheap_leaves_come_and_go_with_tier_variant_and_settings_but_stay_on_a_marked_tree()
    {
        var quality = world.AddModule(new QualityController(world, forced: QualityLevel.High));
        new SceneObject("Land", world.Scenes.Create("Level")).Add(foliage);
        Assert.Equal((CutOut, CutOut, Solid), Seen());

        quality.SetUserTierOverride(QualityLevel.Low);
        Assert.Equal((Solid, Unlit, Solid), Seen());
        // The birch turns unlit while the cherry already was, so this flag matters here for the
        // birch alone.
        Set("""{ "useAuthoredLowFoliageMaterialsOnLowBand": false }""");
        Assert.Equal((Unlit, Unlit, Solid), Seen());
        // Set replaces the whole text, so the flag of the step before is gone again: the birch is
        // back to solid.
        Set("""{ "disableTreeFoliageAlphaClipOnLowBand": false }""");
        Assert.Equal((Solid, CutOut, Solid), Seen());
        Set("{}");

        quality.SetUserTierOverride(QualityLevel.High);
        Assert.Equal((CutOut, CutOut, Solid), Seen());
        remote["cameraClippingAb"] = "CAMERACLIPPING_A";
        Assert.Equal((Solid, Unlit, Solid), Seen());
    }

    /// <summary>
    /// LeavesOf looks for the CUTOUT keyword before the shader name, so clipped leaves count as cut
    /// out under either shader.
    /// </summary>
    private (string Birch, string Cherry, string Marked) Seen() => (LeavesOf(birch), LeavesOf(cherry), LeavesOf(birch.ForcedLow));

    /// <summary>The trunk has the last material.</summary>
    private string LeavesOf(SceneryModel tree) => foliage.DressOf(tree)!.Materials[0][0] switch
    {
        var leaves when leaves.Keywords.Contains("CUTOUT") => CutOut,
        { Shader: "unlit" } => Unlit,
        _ => Solid,
    };

    private void Set(string band)
    {
        index.Replace("GameSettings/QualityBandSettings", folder, band);
        world.Get<SettingsStore>().ReadAnew();
    }
}
