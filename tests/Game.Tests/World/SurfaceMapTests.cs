/*
 * Paints small pictures, prepares levels from them and checks which surfaces, grass and plants
 * come out. The constructor writes a level, its mapping and an empty picture into a temporary
 * folder, adds that to the content index, and builds the settings and the level preparation on the
 * same index. Tests then repaint Ground.png or write further files and prepare again. A file that
 * is overwritten is noticed without further ado, but one that is new needs another index.Add.
 */
using Engine.Content;
using Game.World;
using Game.World.Courses;
using Game.World.Grass;
using Kestrun.Whirlix.Surface;
using SkiaSharp;

namespace Game.Tests.World;

[OwnContent]
public sealed class SurfaceMapTests : IDisposable
{
    private const string Level = "Level_Painted";

    private readonly TestFolder folder = new();
    private readonly ContentIndex index = new(ContentIndex.FindFolder());
    private readonly SettingsStore settings;
    private readonly LevelPreparation levels;

    public SurfaceMapTests()
    {
        // A pixel for each metre.
        folder.Write($"levels/{Level}.json", """
            {
              "length": 200, "road": [{ "z": 0 }, { "z": 200 }],
              "painting": { "pictures": ["Ground"], "layerTextures": ["Beach"], "fromX": 10, "toX": 30, "fromZ": 100, "toZ": 140 }
            }
            """);
        // Layer 0 has two answers here: its texture Beach leads to sand, its index to mud. The
        // tests expect sand, so the texture goes first. The mapping is found by the level's name
        // without the underscore.
        folder.Write("settings/WhirlixSettings/LevelPaintedSurfaceLayerMapping.json", """
            {
              "textureDefinitions": [{ "diffuseTexture": "beach", "surfaceType": "sand" }],
              "layerDefinitions": [
                { "layerIndex": 0, "surfaceType": "mud" }, { "layerIndex": 1, "surfaceType": "ice" },
                { "layerIndex": 2, "surfaceType": "rock" }, { "layerIndex": 3, "surfaceType": "ice" }
              ]
            }
            """);
        // The picture is written before the folder is added, so the index knows it when a test
        // paints over it.
        Paint(static (_, _) => default);
        index.Add(folder);
        settings = new SettingsStore(index);
        levels = new LevelPreparation(new ContentStore(index).AddEngineTypes(), settings);
    }

    public void Dispose() => folder.Dispose();

    [Fact]
    public async Task Each_layer_weighs_what_was_painted_and_the_heaviest_decides()
    {
        // Red, green, blue and alpha are layers 0 to 3, and what they leave of 255 is grass: a red
        // of 51 makes 0.2 sand and 0.8 grass.
        Paint(static (x, z) => (x, z) switch
        {
            (12, 135) => new SKColor(255, 0, 0, 0),
            (12, 105) => new SKColor(0, 0, 255, 0),
            (20, 120) => new SKColor(90, 80, 0, 80),
            (28, 135) => new SKColor(51, 0, 0, 0),
            _ => default,
        });

        var ground = (await levels.Prepare(Level, default)).Surfaces;

        Assert.Equal("Sand 1", ground.WeightsAt(12, 135).ToString());
        // Half way between a pixel full of sand and an empty one, so weights are blended between
        // pixels.
        Assert.Equal("Grass 0.5, Sand 0.5", ground.WeightsAt(12.5f, 135).ToString());
        Assert.Equal("Rock 1", ground.WeightsAt(12, 105).ToString());
        Assert.Equal("Grass 1", ground.WeightsAt(28, 105).ToString());
        // Past the painted end at 140, where grass is the answer too.
        Assert.Equal("Grass 1", ground.WeightsAt(12, 145).ToString());
        // Red 90 is sand, green 80 and alpha 80 are both ice. Sand wins although the ice adds up
        // to 160, so layers are compared one by one and not summed by type.
        Assert.Equal(WhirlixSurfaceType.Sand, TypeAt(20, 120));
        Assert.Equal(WhirlixSurfaceType.Grass, TypeAt(28, 135));
        // Asked in every step of a run.
        Assert.Equal(0, Garbage.Of(() => TypeAt(20, 120)));

        WhirlixSurfaceType TypeAt(float x, float z) => WhirlixSurfaceSampler.Choose(ground.WeightsAt(x, z), asphaltDominance: 0.25f);
    }

    /// <summary>Paint programs fill its alpha, which would be a layer that covers everything.</summary>
    [Fact]
    public async Task A_picture_without_transparent_places_has_three_layers_and_keeps_the_grass_off_them()
    {
        // Both colours have an alpha of 255. If that counted as layer 3, ice would lie everywhere;
        // as it doesn't, black is bare grass and red is sand.
        Paint(static (x, _) => x > 20 ? SKColors.Red : SKColors.Black);

        var level = await levels.Prepare(Level, default);

        // Reaches 4 m past the picture at both ends, so the row at 120 lies well inside.
        var grass = new CourseGrass(level.Land, level.Surfaces, level.Picture, new CoursePlants([], new PlantKind(), 1)).Plant(96, 144);
        Assert.True(GrowsAt(15));
        Assert.False(GrowsAt(25));
        Assert.True(level.Picture.ColorAt(25, 120) is var sand && sand.R > sand.G);

        bool GrowsAt(float x) => grass.Any(cell => cell.GrowsAt(level.Land.PoseAt(120, x).Position));
    }

    [Fact]
    public async Task A_level_has_changed_when_only_its_picture_or_its_first_mapping_has()
    {
        await levels.Prepare(Level, default);
        Assert.False(levels.HasChanged(Level));

        Paint(static (_, _) => SKColors.Lime);
        Assert.True(levels.HasChanged(Level));
        levels.PrepareAnew(Level);
        // Lime is a green of 255, hence layer 1, which is ice. Its full alpha doesn't count.
        Assert.Equal("Ice 1", (await levels.Prepare(Level, default)).Surfaces.WeightsAt(20, 120).ToString());

        // One that is new is told too, or nobody would see it before the next start.
        folder.Write("levels/Level_Other.json", """{ "painting": { "pictures": ["Ground"], "fromZ": 100, "toZ": 140 } }""");
        index.Add(folder);
        // This level has no mapping yet, and its layer 1 falls back to dirt.
        Assert.Equal("Dirt 1", (await levels.Prepare("Level_Other", default)).Surfaces.WeightsAt(20, 120).ToString());
        folder.Write("settings/WhirlixSettings/LevelOtherSurfaceLayerMapping.json", """{ "layerDefinitions": [] }""");
        index.Add(folder);
        // Single also demands that no other setting is reported as changed.
        Assert.IsType<WhirlixSurfaceLayerMappingSO>(Assert.Single(settings.ReadAnew().Changed).Value);
    }

    [Fact]
    public async Task Plants_follow_a_mask_that_was_painted_anew()
    {
        folder.Write("levels/Level_Masked.json", """
            { "plants": [{ "plant": "Plants/Wheat", "mask": "Mask", "maskThreshold": 0.1, "fromZ": 100, "toZ": 140, "fromU": 10, "toU": 30 }] }
            """);
        // File.Copy creates no folders, so an empty file goes first to make the place for the
        // mask.
        folder.Write("textures/Mask.png", "");
        Mask(SKColors.White);
        index.Add(folder);
        // At the middle of the masked area, where white lets the wheat grow and black keeps it
        // away.
        var wheat = (await levels.Prepare("Level_Masked", default)).Picture.ColorAt(20, 120);

        Mask(SKColors.Black);
        Assert.True(levels.HasChanged("Level_Masked"));
        levels.PrepareAnew("Level_Masked");
        Assert.NotEqual(wheat, (await levels.Prepare("Level_Masked", default)).Picture.ColorAt(20, 120));

        void Mask(SKColor color)
        {
            Paint((_, _) => color);
            File.Copy(folder.PathOf("levels/Ground.png"), folder.PathOf("textures/Mask.png"), overwrite: true);
        }
    }

    [Fact]
    public async Task Levels_may_share_a_mapping_and_are_told_when_there_is_none()
    {
        Paint(static (_, _) => SKColors.Lime);

        // The level file is called Level_LevelPainteds, and there is no mapping of that name. Ice
        // can therefore only come from the mapping it names; without one, layer 1 would be dirt.
        Assert.Equal("Ice 1", (await PrepareWith("LevelPainted")).Surfaces.WeightsAt(20, 120).ToString());
        var fault = await Assert.ThrowsAsync<ContentException>(() => PrepareWith("Nobodys"));
        Assert.Contains("'painting.surfaceLayerMapping' names 'WhirlixSettings/NobodysSurfaceLayerMapping'", fault.Message);

        Task<PreparedCourse> PrepareWith(string mapping)
        {
            folder.Write($"levels/Level_{mapping}s.json", $$"""
                {
                  "painting": {
                    "pictures": ["Ground"], "fromZ": 100, "toZ": 140, "surfaceLayerMapping": "WhirlixSettings/{{mapping}}SurfaceLayerMapping"
                  }
                }
                """);
            index.Add(folder);
            return levels.Prepare($"Level_{mapping}s", default);
        }
    }

    [Theory]
    [InlineData(0, "it is no picture")]
    [InlineData(3000, "3000 x 3000 pixels")]
    public async Task A_picture_that_can_not_be_used_is_told_with_file_line_and_field(int size, string reason)
    {
        if (size > 0)
            Write(new SKBitmap(size, size));
        else
            folder.Write("levels/Ground.png", "no picture");

        var fault = await Assert.ThrowsAsync<ContentException>(() => levels.Prepare(Level, default));

        // The 3 is the line of "painting" in the JSON that the constructor writes, so adding or
        // moving lines there breaks this.
        Assert.StartsWith($"levels/{Level}.json(3): 'painting.pictures[0]'", fault.Message);
        Assert.Contains(reason, fault.Message);
    }

    private void Paint(Func<int, int, SKColor> at)
    {
        // Unpremultiplied, because the tests paint colours with an alpha of 0, which
        // premultiplying would turn to black. 21 by 41 pixels cover x 10 to 30 and z 100 to 140,
        // both ends included.
        var picture = new SKBitmap(new SKImageInfo(21, 41, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        for (var x = 0; x < 21; x++)
        {
            for (var row = 0; row < 41; row++)
                picture.SetPixel(x, row, at(x + 10, 140 - row));
        }

        Write(picture);
    }

    /// <summary>
    /// Takes over the picture and disposes it. PNG loses nothing, so weights come back as they were
    /// painted.
    /// </summary>
    private void Write(SKBitmap picture)
    {
        using (picture)
            File.WriteAllBytes(folder.PathOf("levels/Ground.png"), picture.Encode(SKEncodedImageFormat.Png, 100).ToArray());
    }
}
