/*
 * Checks how ProjectBuilder finds content files by a container key such as "Content-Materials" and
 * a name. The constructor puts a ContentStore over the content folder into a fresh world, opens a
 * scene and creates the builder, after which the tests go through its static methods. A temporary
 * folder plays a pack that is added to the index while the game runs. Results are compared with
 * what the store itself loads.
 */
using System.Numerics;
using Engine.Content;
using Engine.Graphics;
using MirelleAPI.Scripts.Builders;

namespace Game.Tests.AssetLoading;

/// <summary>Content files as assets.</summary>
public sealed class ContentFilesTests : IDisposable
{
    private readonly TestFolder pack = new();
    private readonly GameWorld world = new();
    private readonly ContentStore content = new ContentStore(new ContentIndex(ContentIndex.FindFolder())).AddEngineTypes();

    public ContentFilesTests()
    {
        world.AddModule(content);
        world.Scenes.Create("Main");
        ProjectBuilder.Create(world, typeof(BarrelTemplate).Assembly);
    }

    public void Dispose()
    {
        world.Dispose();
        pack.Dispose();
    }

    [Fact]
    public void Files_that_differ_in_their_number_are_one_entry_also_when_a_pack_brings_them()
    {
        // Shows that no lamp exists yet, so the two found later can only come from the pack.
        Assert.Throws<KeyNotFoundException>(() => ProjectBuilder.GetGameMaterials("Content-Materials", "lamp"));
        pack.Write("materials/lamp_10.json", "{}").Write("materials/lamp_9.json", "{}");
        content.Index.Add(pack);

        var lamps = ProjectBuilder.GetGameMaterials("Content-Materials", "lamp");

        // The numbers are compared as numbers: 9 comes before 10, where plain text order would put
        // "lamp_10" first.
        Assert.Equal(["lamp_9", "lamp_10"], lamps.Select(static lamp => lamp.Name));
        Assert.Same(lamps[0], ProjectBuilder.GetMaterial("Content-Materials", "lamp_9"));
    }

    [Fact]
    public async Task Files_load_in_the_background_in_their_order()
    {
        var rings = await ProjectBuilder.GetGameTexturesAsync("Content-Textures", "Ripples", TestContext.Current.CancellationToken);

        // The series is Ripples_0 to Ripples_7, and each texture must be the very one that the
        // store gives for that name.
        Assert.Equal(Enumerable.Range(0, 8).Select(i => content.Load<Texture2D>($"Ripples_{i}")), rings);
    }

    [Fact]
    public void Only_what_was_asked_for_is_an_answer()
    {
        Assert.Contains(content.Load<Model>("props/Crate").Nodes, node => node.Mesh == ProjectBuilder.GetMesh("Content-Models", "props/Crate"));
        // A single asset of another type is null, whereas asking for a whole container as the
        // wrong type throws.
        Assert.Null(ProjectBuilder.GetTexture("Content-Materials", "road"));
        Assert.Throws<InvalidCastException>(() => ProjectBuilder.LoadAllTextures("Content-Materials"));
    }

    [Fact]
    public void An_entry_of_one_asset_is_no_series()
    {
        var error = Assert.Throws<KeyNotFoundException>(() => ProjectBuilder.GetGameAssets("Test-Props", "Barrel"));

        // The message names only "Props", the part of the container key behind the hyphen.
        Assert.Equal("Multiple references null/empty! Container: Props, Key: Barrel", error.Message);
        // Releasing what could not be loaded must not throw.
        ProjectBuilder.ReleaseGameAssets("Test-Props", "Barrel");
    }

    /// <summary>
    /// The parent is scaled by 3 and stands at x = 5. In world space the coin keeps scale 1 and x =
    /// 0, as if it had no parent. Otherwise these are its local values, so the world sees 1 * 3 = 3
    /// and 5 + 0 * 3 = 5.
    /// </summary>
    [Theory]
    [InlineData(true, 1, 0)]
    [InlineData(false, 3, 5)]
    public void A_model_stands_below_a_parent_or_where_it_would_stand_alone(bool inWorldSpace, float scale, float x)
    {
        var parent = new SceneObject("Giant", world.Scenes.Active).Transform;
        (parent.LocalScale, parent.Position) = (new Vector3(3), new Vector3(5, 0, 0));

        var coin = ProjectBuilder.GetGameAsset("Content-Models", "props/Coin", parent, inWorldSpace).Transform;

        Assert.Equal((parent, "Coin", x, scale), (coin.Parent, coin.Object.Name, coin.Position.X, coin.LossyScale.X));
        Assert.NotNull(coin.Object.GetInChildren<MeshRenderer>());
    }
}
