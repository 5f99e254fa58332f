/*
 * Renders small scenes with ForwardRenderer and checks shadows, draw counts, transparency,
 * cameras, image effects, fog, fading, shader preparation and delayed pictures by the pixels that
 * come back. A typical test fills the studio, calls Shoot, changes one setting and shoots again,
 * so that the first picture is the measure for the second. Figures tells about drawing already
 * done, so it is read after the Shoot in question. Some tests build a second renderer on the same
 * device, for shaders or a show step of their own. Tone and AssertClose turn light worked out by
 * hand into a colour to compare with.
 */
using Engine.Graphics;
using Engine.Input;
using Engine.Platform;
using Engine.UI;

namespace Engine.Tests.Graphics;

public class ForwardRendererTests
{
    /// <summary>
    /// Angles in degrees: 90 about X turns a light or a camera to look straight down.
    /// </summary>
    private static readonly Vector3 Down = new(90, 0, 0);

    [Fact]
    public void A_meadow_in_the_sun_has_the_colour_that_the_light_model_gives() => Studio.Run(studio =>
    {
        studio.Add<Light>(default, Down);
        studio.AddMesh(Shapes.Floor(10), Shapes.Paint("57B836"), default);
        LookDown(studio);

        // The expected colour is worked out by hand in linear light. What falls on ground that
        // faces up is a mix of two colours with weights that add up to 1.
        var up = (Color.FromHex("9FC9FF").ToLinear() * 0.89f) + (Color.FromHex("A9C4E4").ToLinear() * 0.11f);
        // The sun stands straight above, so it counts in full, without loss for a slant. These
        // numbers repeat the defaults of light and surroundings and must change along with them.
        var light = (Color.FromHex("FFEFC9").ToLinear() * 1.12f) + (up * 0.56f);
        AssertClose(Tone(Color.FromHex("57B836").ToLinear() * light), studio.Shoot().Middle);
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Things_in_the_way_of_the_sun_darken_the_ground_and_only_there(bool cornerLight) => Studio.Run(studio =>
    {
        studio.Scene.Pipeline.CornerLight = cornerLight;
        studio.Add<Light>(default, Down);
        studio.AddMesh(Shapes.Floor(10), Shapes.Paint("FFFFFF"), default);
        var roof = studio.AddMesh(Shapes.Floor(2), Shapes.Paint("FF0000"), new Vector3(0, 1, 0));
        // The roof hangs between camera and ground. ShadowsOnly keeps it out of the picture, so
        // the middle pixel is ground in its shadow and not the roof itself.
        roof.ShadowCasting = ShadowCasting.ShadowsOnly;
        LookDown(studio);

        var picture = studio.Shoot();
        Assert.True(picture.Middle.R < 170, $"The shadow is {picture.Middle}.");
        Assert.True(picture.Middle.B > picture.Middle.R, "Shadows are lit by the blue sky.");
        // The corner of the picture lies outside the small roof and is the sunlit counterpart to
        // the middle.
        Assert.True(picture[4, 4].R > 240, $"The sunny ground is {picture[4, 4]}.");

        roof.ShadowCasting = ShadowCasting.Off;
        Assert.True(studio.Shoot().Middle.R > 240, "What casts no shadow casts one.");

        // Turned over, the roof shows its back to both sun and camera, so TwoSided has to cast
        // from that side too.
        roof.Transform.Rotation = Rotations.FromEuler(180, 0, 0);
        roof.ShadowCasting = ShadowCasting.TwoSided;
        Assert.True(studio.Shoot().Middle.R < 170, "Its back casts no shadow.");
    });

    [Fact]
    public void Where_shadows_are_left_out_outlines_still_cast_but_not_on_what_they_stand_for() => Studio.Run(studio =>
    {
        studio.Add<Light>(default, Down);
        var floor = studio.AddMesh(Shapes.Floor(10), Shapes.Paint("BCBCBC"), default);
        var outline = studio.AddMesh(Shapes.Floor(2), Shapes.Paint("FF0000"), new Vector3(0, 4, 0));
        outline.ShadowCasting = ShadowCasting.ShadowsOnly;
        LookDown(studio);
        // Taken with the ordinary shadows, as the measure for the replacement that follows.
        var shaded = studio.Shoot().Middle;

        studio.Scene.Pipeline.MainLightShadows = false;
        var picture = studio.Shoot();
        // The outline now has to darken the ground without the ordinary shadows, and to the same
        // degree.
        AssertClose(shaded, picture.Middle);
        var sunny = picture[4, 4].R;
        Assert.True(sunny > shaded.R + 50, $"The sunny ground is {picture[4, 4]}.");

        // As a child of the floor, the outline stands for the floor itself. It must not darken it,
        // so the middle becomes exactly as bright as the sunny corner.
        outline.Transform.SetParent(floor.Transform);
        Assert.Equal(sunny, studio.Shoot().Middle.R);
    });

    [Fact]
    public void A_stand_in_casts_for_all_outlines_beside_it_where_shadows_are_left_out() => Studio.Run(studio =>
    {
        studio.Add<Light>(default, Down);
        studio.AddMesh(Shapes.Floor(10), Shapes.Paint("BCBCBC"), default);
        var whole = new SceneObject("Whole", studio.World.Scenes.Active).Transform;
        var outline = studio.AddMesh(Shapes.Floor(2), Shapes.Paint("FF0000"), new Vector3(0, 4, 0));
        var standIn = studio.AddMesh(Shapes.Floor(0.5f), Shapes.Paint("FF0000"), new Vector3(40, 4, 0));
        (outline.ShadowCasting, standIn.ShadowCasting) = (ShadowCasting.ShadowsOnly, ShadowCasting.StandIn);
        outline.Transform.SetParent(whole);
        standIn.Transform.SetParent(whole);
        LookDown(studio);
        var shaded = studio.Shoot().Middle.R;

        studio.Scene.Pipeline.MainLightShadows = false;
        Assert.True(studio.Shoot().Middle.R > shaded + 50, "The outline casts too.");

        standIn.Enabled = false;
        Assert.InRange(studio.Shoot().Middle.R, shaded - 3, shaded + 3);
    });

    [Fact]
    public void The_shadow_of_a_stand_in_costs_only_the_triangles_around_it() => Studio.Run(studio =>
    {
        studio.Scene.Pipeline.MainLightShadows = false;
        studio.Add<Light>(default, Down);
        // Cut into narrow strips, the floor has so many triangles that drawing it a second time
        // would show in the figures.
        studio.AddMesh(Shapes.Floor(40).SubdivideAlongZ(0.02f), Shapes.Paint("BCBCBC"), default);
        var standIn = studio.AddMesh(Shapes.Floor(1), Shapes.Paint("FF0000"), new Vector3(0, 4, 0));
        LookDown(studio);
        // The pair is evaluated from left to right, so the triangles are those of the picture just
        // taken.
        var (sunny, triangles) = (studio.Shoot().Middle.R, studio.Renderer.Figures.Triangles);
        Assert.True(triangles > 2000, $"The floor has only {triangles} triangles.");

        standIn.ShadowCasting = ShadowCasting.StandIn;

        Assert.True(studio.Shoot().Middle.R < sunny - 50, "There is no shadow.");
        // At least one more triangle proves that the shadow was drawn. Drawing the whole floor
        // again for it would come close to double, far above the limit of 1.2.
        Assert.InRange(studio.Renderer.Figures.Triangles, triangles + 1, triangles * 1.2);
    });

    [Fact]
    public void A_mirror_shows_the_part_of_the_picture_that_it_looks_to() => Studio.Run(studio =>
    {
        var (red, green) = (new byte[] { 255, 0, 0, 255 }, new byte[] { 0, 255, 0, 255 });
        // Both rows are red in the left half and green in the right, so the colour seen tells
        // which way the mirror looks.
        studio.Scene.Settings.CustomReflection = Texture2D.FromPixels(4, 2, [.. red, .. red, .. green, .. green, .. red, .. red, .. green, .. green]);
        // Metal without roughness or rim shows its reflection and no colour of its own that could
        // hide it.
        var metal = Shapes.Paint("FFFFFF").SetKeyword("GLOSSY").Set("_Metallic", 1).Set("_Roughness", 0).Set("_Rim", 0);
        var mirror = studio.AddMesh(Shapes.Wall(), metal, new Vector3(0, 0, 1)).Transform;
        studio.Add<Camera>(default);

        // A mirror turned by 45 degrees bends the view by 90, so the camera sees what lies to its
        // left.
        mirror.Rotation = Rotations.FromEuler(0, 45, 0);
        Assert.True(studio.Shoot().Middle is { R: > 230, G: < 20 }, "to the left");
        mirror.Rotation = Rotations.FromEuler(0, -45, 0);
        Assert.True(studio.Shoot().Middle is { R: < 20, G: > 230 }, "to the right");

        // Without the custom texture the reflection falls back to the sky, which is bright in all
        // three channels.
        studio.Scene.Pipeline.CustomReflections = false;
        Assert.True(studio.Shoot().Middle is { R: > 100, G: > 100, B: > 100 }, "the sky");
        // With the reflections gone too, nothing is left to light the metal, so it must be black.
        studio.Scene.Pipeline.Reflections = 0;
        Assert.True(studio.Shoot().Middle is { R: < 20, G: < 20, B: < 20 }, "nothing");
    });

    [Fact]
    public void A_mesh_shows_its_new_colours() => Studio.Run(studio =>
    {
        var wall = Shapes.Wall();
        studio.AddMesh(wall, new Material("unlit"), new Vector3(0, 0, 0.5f));
        studio.Add<Camera>(default);
        // This picture also brings the mesh into use with its first colours, so the change below
        // must reach a mesh that was already drawn.
        Assert.True(studio.Shoot().Middle.G > 200, "It is white at first.");

        // A wall has four corners and needs one colour for each. Pure red takes away the green
        // that was above 200.
        wall.Colors = [.. Enumerable.Repeat(new Color32(255, 0, 0), 4)];

        Assert.Equal(0, studio.Shoot().Middle.G);
    });

    [Theory]
    [InlineData(2, false)]
    [InlineData(2, true)]
    [InlineData(4, false)]
    public void Far_shadows_come_from_their_own_cascade(int cascades, bool cornerLight) => Studio.Run(studio =>
    {
        studio.Scene.Pipeline.CornerLight = cornerLight;
        studio.Scene.Pipeline.ShadowCascades = cascades;
        studio.Scene.Pipeline.ShadowDistance = 90;
        studio.Add<Light>(default, Down);
        studio.AddMesh(Shapes.Floor(4), Shapes.Paint("FFFFFF"), default);
        studio.AddMesh(Shapes.Floor(20), Shapes.Paint("FF0000"), new Vector3(0, 1, 0)).ShadowCasting = ShadowCasting.ShadowsOnly;
        var camera = LookDown(studio);
        // The heights spread over the shadow distance of 90, so the ground falls into different
        // cascades on the way up. A cascade that wasn't filled would show sunny ground at its
        // height.
        foreach (var height in (float[])[10, 25, 50, 65])
        {
            camera.Transform.Position = new Vector3(0, height, 0);
            Assert.True(studio.Shoot().Middle.R < 170, $"No shadow is seen from {height} m.");
        }
    });

    [Fact]
    public void Equal_things_are_one_draw() => Studio.Run(studio =>
    {
        var (mesh, material) = (Shapes.Wall(), Shapes.Paint("FF0000"));
        // Ten columns from -4.5 to 4.5 and five rows from -2 to 2; the division is one of whole
        // numbers.
        for (var i = 0; i < 50; i++)
            studio.AddMesh(mesh, material, new Vector3(i % 10 - 4.5f, i / 10 - 2, 10));

        // Same mesh and material, but the override gives it a colour of its own. It stands 1 unit
        // before the others, so the middle of the picture shows it.
        studio.AddMesh(mesh, material, new Vector3(0, 0, 9)).Overrides.Set("_BaseColor", Color.FromHex("0000FF"));
        studio.Add<Camera>(default).Clear = CameraClear.Color;

        var picture = studio.Shoot();
        // One draw for the fifty equal walls and one for the wall with the override. Clearing to a
        // colour adds none.
        Assert.Equal(2, studio.Renderer.Figures.DrawCalls);
        Assert.True(picture.Middle.B > picture.Middle.R, "The override changed nothing.");
        Assert.True(picture[10, 20].R > picture[10, 20].B, "The override reached its neighbours.");
    });

    [Fact]
    public void Different_things_of_one_material_are_one_draw() => Studio.Run(studio =>
    {
        var material = Shapes.Paint("FF0000");
        // Two separate meshes of the same form, so sharing a draw can't be due to sharing a mesh.
        var (wall, other) = (Shapes.Wall(), Shapes.Wall());
        studio.AddMesh(wall, material, new Vector3(-1, 0, 3)).Transform.LocalScale = new Vector3(0.5f);
        studio.AddMesh(other, material, new Vector3(1, 0, 3)).Transform.LocalScale = new Vector3(0.5f);
        studio.Add<Camera>(default).Clear = CameraClear.Color;

        var before = studio.Shoot();
        Assert.Equal(1, studio.Renderer.Figures.DrawCalls);

        // One that changes leaves the others alone.
        other.Positions = Array.ConvertAll(other.Positions, static place => place + new Vector3(0, 2.4f, 0));
        // The corners moved up by 2.4 and the object is scaled by half, so the wall rises 1.2
        // units and leaves the middle row.
        var after = studio.Shoot();
        // The changed mesh no longer fits the joint draw and gets its own; the other must stay
        // where it was.
        Assert.Equal(2, studio.Renderer.Figures.DrawCalls);
        var (left, right, middle) = (Studio.Size / 4, Studio.Size * 3 / 4, Studio.Size / 2);
        Assert.Equal((true, true), (before[left, middle].R > 100, before[right, middle].R > 100));
        Assert.Equal((true, false), (after[left, middle].R > 100, after[right, middle].R > 100));
    });

    [Fact]
    public void Whatever_a_mesh_is_painted_with_its_parts_throw_their_shadow_in_one_draw() => Studio.Run(studio =>
    {
        studio.Add<Light>(default, Down);
        studio.AddMesh(Shapes.Floor(4), Shapes.Paint("FFFFFF"), default);
        var roof = Shapes.Floor(1);
        // The two triangles of the roof become two parts, each of which takes its own material
        // from the list.
        roof.SetTriangles(roof.Indices, new SubMesh(0, 3), new SubMesh(3, 3));
        var renderer = studio.AddMesh(roof, Shapes.Paint("FF0000"), new Vector3(0, 1, 0));
        renderer.Materials.Add(Shapes.Paint("00FF00"));
        renderer.ShadowCasting = ShadowCasting.ShadowsOnly;
        LookDown(studio);

        Assert.True(studio.Shoot().Middle.R < 170, "There is no shadow.");
        // The floor, and all shadows together.
        Assert.Equal(2, studio.Renderer.Figures.DrawCalls);

        // Now the parts differ in whether they cast at all, so they can't be treated as one any
        // more, and the count rises from 2 to 3.
        renderer.Materials[1].CastsShadows = false;
        studio.Shoot();
        Assert.Equal(3, studio.Renderer.Figures.DrawCalls);
    });

    [Fact]
    public void See_through_things_are_mixed_from_far_to_near() => Studio.Run(studio =>
    {
        var (near, far) = (Glass("FF0000"), Glass("0000FF"));
        // The near pane is added first. Mixed in the order of adding, the far one would end up on
        // top, so the result depends on sorting by distance.
        studio.AddMesh(Shapes.Wall(), near, new Vector3(0, 0, 1));
        studio.AddMesh(Shapes.Wall(), far, new Vector3(0, 0, 1.5f));
        // A small solid square between the panes. It covers the middle but leaves the pixel at
        // column 20 to the two panes alone.
        studio.AddMesh(Shapes.Wall(), Shapes.Paint("00FF00"), new Vector3(0, 0, 1.2f)).Transform.LocalScale = new Vector3(0.2f);
        studio.Add<Camera>(default).Clear = CameraClear.Color;

        var picture = studio.Shoot();
        Assert.True(picture[20, 32].R > picture[20, 32].B, "The far pane lies over the near one.");
        // The solid square hides the blue pane behind it completely, while its green shines
        // through the red pane before it.
        Assert.Equal(0, picture.Middle.B);
        Assert.True(picture.Middle.G > 0, "The solid thing between the panes is gone.");

        static Material Glass(string color) =>
            new Material("standard").Set("_BaseColor", Color.FromHex(color) with { A = 0.7f }).MakeTransparent();
    });

    [Fact]
    public void A_camera_fills_all_textures_of_its_target_with_smaller_pictures_when_asked() => Studio.Run(studio =>
    {
        // The second output takes its channels from the first in the order green, blue, red, so
        // red ends up in blue. That shows which of the two textures is seen later.
        using var folder = new TestFolder().Write("double.glsl", """
            #ifdef VERTEX
            layout(location = 0) in vec3 meshPosition;
            void main() { gl_Position = vec4(meshPosition.xy * 4.0, 0.0, 1.0); }
            #endif
            #ifdef FRAGMENT
            uniform sampler2D _BaseMap;
            layout(location = 0) out vec4 first;
            layout(location = 1) out vec4 second;
            void main() { first = texture(_BaseMap, gl_FragCoord.xy / 16.0); second = vec4(first.gbr, 1.0); }
            #endif
            """);
        var stripes = new byte[16 * 4 * 4];
        // A pixel takes 4 bytes, so steps of 8 put full red into every second column and leave the
        // others black.
        for (var i = 0; i < stripes.Length; i += 8)
            stripes[i] = 255;

        // Leaves out the finest level. The next one has half the width, so each of its pixels is
        // the mean of a red and a black column, about 127.
        studio.Scene.Pipeline.TextureMipLimit = 1;
        var target = new RenderTarget(16, 16, [TextureFormat.Rgba8, TextureFormat.Rgba8]);
        var camera = studio.Add<Camera>(default);
        (camera.Target, camera.Clear) = (target, CameraClear.Color);
        var material = new Material("double").Set("_BaseMap", Texture2D.FromPixels(16, 4, stripes));
        var painted = studio.AddMesh(Shapes.Wall(), material, new Vector3(0, 0, 1));
        // The shader lies in the test folder, so a renderer that reads from there has to draw this
        // scene.
        var renderer = new ForwardRenderer(studio.World, studio.Renderer.Device, folder);
        renderer.Draw();
        // Both are switched off before the studio's own renderer takes over, so that it merely
        // shows the finished target and doesn't draw the scene into it again.
        camera.Enabled = painted.Enabled = false;
        studio.Add<SpriteRenderer>(new Vector3(0, 0, 0.5f)).Sprite = target.Colors[1];
        studio.Add<Camera>(default);

        var seen = studio.Shoot().Middle;
        Assert.Equal(0, seen.R);
        // The halved red of about 127, moved to blue by the second output. Without the limit on
        // levels the stripes themselves would show as 0 or 255.
        Assert.InRange(seen.B, 120, 135);
    });

    [Fact]
    public void Cameras_share_the_window_and_choose_layers() => Studio.Run(studio =>
    {
        studio.AddMesh(Shapes.Wall(), Shapes.Paint("FF0000"), new Vector3(0, 0, 0.5f)).Object.Layer = 5;
        var whole = studio.Add<Camera>(default);
        // Leaves out the layer of the wall, so this camera shows nothing but its green background.
        whole.CullingMask = ~LayerMask.Of(5);
        whole.Clear = CameraClear.Color;
        whole.Background = Color.FromHex("00FF00");
        var corner = studio.Add<Camera>(default);
        // The greater depth makes this camera draw later, over the picture of the first.
        corner.Depth = 1;
        corner.Viewport = new Rect(0.5f, 0.5f, 0.5f, 0.5f);

        var picture = studio.Shoot();
        Assert.Equal(new Color32(0, 255, 0), picture[10, 10]);
        // Right of the middle but in the lower half. The second camera starts at 0.5 on both axes,
        // so it must not reach here.
        Assert.Equal(new Color32(0, 255, 0), picture[50, 10]);
        Assert.True(picture[48, 48].R > picture[48, 48].G);
        Assert.Same(corner, studio.Scene.MainCamera);
    });

    [Fact]
    public void A_camera_can_film_for_a_screen_in_the_scene() => Studio.Run(studio =>
    {
        // A target with several samples has to be resolved into its plain texture before the
        // sprite can show it.
        var target = new RenderTarget(32, 32, samples: 4);
        // Stands 100 units off, so neither the sprite nor the other camera's view gets into what
        // it films.
        var filming = studio.Add<Camera>(new Vector3(0, 100, 0));
        (filming.Target, filming.Clear, filming.Background) = (target, CameraClear.Color, Color.FromHex("FF00FF"));
        studio.Add<SpriteRenderer>(new Vector3(0, 0, 0.5f)).Sprite = target.Color;
        studio.Add<Camera>(default).Viewport = new Rect(0, 0, 0.25f, 0.25f);

        var picture = studio.Shoot();
        Assert.Equal(new Color32(255, 0, 255), picture[1, 1]);
        // The view fills a quarter of the width and height, 16 pixels of 64, so these two pixels
        // lie near its opposite corners.
        Assert.Equal(new Color32(255, 0, 255), picture[14, 14]);
    });

    [Theory]
    [InlineData(1, false, 1)]
    [InlineData(4, false, 1)]
    [InlineData(1, true, 0.5f)]
    public void The_picture_is_seen_through_all_image_effects(int samples, bool smooth, float scale) => Studio.Run(studio =>
    {
        studio.Scene.Pipeline = new PipelineSettings { Msaa = samples, SmoothEdges = smooth, RenderScale = scale };
        var camera = studio.Add<Camera>(default);
        (camera.Clear, camera.Background) = (CameraClear.Color, Color.FromHex("FFFF80"));
        // The tints multiply one after the other: FFFF80 becomes FF0080, then 000080, and white
        // leaves that as it is. A skipped effect would leave red or green behind.
        Material[] effects = [Tint("FF00FF"), Tint("00FFFF"), Tint("FFFFFF")];
        studio.Scene.ImageEffects.AddRange(effects);

        // Repeated, because a picture must start from the scene and not from the result of the one
        // before.
        for (var i = 0; i < 3; i++)
            Assert.Equal(new Color32(0, 0, 128), studio.Shoot().Middle);

        Assert.Same(camera, studio.Scene.MainCamera);
        studio.Scene.ImageEffects.Clear();
        // With the effects gone, the plain background has to come back without a trace of them.
        Assert.Equal(new Color32(255, 255, 128), studio.Shoot().Middle);

        static Material Tint(string color) => new Material("sprite").Set("_Color", Color.FromHex(color));
    });

    [Fact]
    public void The_game_can_paint_a_texture_itself() => Studio.Run(studio =>
    {
        var target = new RenderTarget(32, 32, depth: false);
        var stamp = new Material("sprite") { Cull = CullMode.None }.Set("_Color", Color.FromHex("00FF00"));
        // The wall is 1 wide and moved by half of that, so it covers the left of the target. The
        // rest keeps the red that the target is cleared to.
        studio.Scene.DrawInto(target, stamp, Shapes.Wall(), Matrix4x4.CreateTranslation(-0.5f, 0, 0), Color.FromHex("FF0000"));
        studio.Add<SpriteRenderer>(new Vector3(0, 0, 0.5f)).Sprite = target.Color;
        studio.Add<Camera>(default);

        var picture = studio.Shoot();
        Assert.Equal(new Color32(0, 255, 0), picture[16, 32]);
        Assert.Equal(new Color32(255, 0, 0), picture[48, 32]);
    });

    /// <summary>
    /// The shares follow from a distance of 5: 5 / 20 is 0.25; with a density of 0.1, 1 - exp(-0.5)
    /// is 0.3935 and 1 - exp(-0.25) is 0.2212.
    /// </summary>
    [Theory]
    [InlineData(FogMode.Linear, 0.25f)]
    [InlineData(FogMode.Exponential, 0.3935f)]
    [InlineData(FogMode.ExponentialSquared, 0.2212f)]
    public void Fog_thickens_with_the_distance_as_its_mode_says(FogMode mode, float share) => Studio.Run(studio =>
    {
        studio.Scene.Settings = new RenderSettings
        {
            FogMode = mode, FogColor = Color.White, FogCap = 1, FogStart = 0, FogLength = 20, FogDensity = 0.1f,
        };
        var black = new Material("unlit").Set("_BaseColor", Color.Black).SetKeyword("FOGGED");
        studio.AddMesh(Shapes.Wall(), black, new Vector3(0, 0, 5)).Transform.LocalScale = new Vector3(9);
        studio.Add<Camera>(default);

        // The wall is black and the fog white, so the light that arrives is exactly the share of
        // the fog.
        AssertClose(Tone(new Vector4(share)), studio.Shoot().Middle);
    });

    /// <summary>
    /// Light mixes white with the daylight, then haze mixes the result with the blue fog. For 1 and
    /// 0.5, red goes from 0.25 to 0.125, and blue is the mean of 0.5 and 1, which is 0.75.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 1)]
    [InlineData(1, 0, 0.25f, 0.5f)]
    [InlineData(0, 1, 0, 1)]
    [InlineData(1, 0.5f, 0.125f, 0.75f)]
    public void What_is_far_away_takes_its_share_of_light_and_haze(float light, float haze, float red, float blue) => Studio.Run(studio =>
    {
        studio.Scene.Settings = new RenderSettings { FogColor = Color.FromHex("0000FF") };
        studio.Scene.Globals.Set("_Daylight", new Vector4(0.25f, 0.25f, 0.5f, 1));
        var wall = Shapes.Wall();
        // The two shares travel in the texture coordinates, so the wall needs the same pair at all
        // four corners.
        wall.Uv = [.. Enumerable.Repeat(new Vector2(light, haze), 4)];
        studio.AddMesh(wall, new Material("unlit").SetKeyword("DISTANT"), new Vector3(0, 0, 0.5f));
        studio.Add<Camera>(default);

        AssertClose(Tone(new Vector4(red, red, blue, 1)), studio.Shoot().Middle);
    });

    [Fact]
    public void A_sprite_dissolves_from_a_point() => Studio.Run(studio =>
    {
        var sprite = studio.Add<SpriteRenderer>(new Vector3(0, 0, 0.8f));
        sprite.Material!.SetKeyword("WIPE");
        // An almost hard rim, so that the pixels checked are either fully there or fully gone.
        sprite.Overrides.Set("_WipeSoftness", 0.01f);
        var camera = studio.Add<Camera>(default);
        camera.Clear = CameraClear.Color;
        Assert.Equal(Color32.White, studio.Shoot().Middle);

        sprite.Overrides.Set("_WipeRadius", 0.2f);
        var picture = studio.Shoot();
        // The hole opens around the middle and shows the black background, while column 8 lies
        // outside the radius and stays white.
        Assert.Equal(new Color32(0, 0, 0), picture.Middle);
        Assert.Equal(Color32.White, picture[8, 32]);
    });

    [Theory]
    [InlineData(1, 0.5f, false)]
    [InlineData(1, 0.5f, true)]
    [InlineData(4, 1, false)]
    [InlineData(4, 1.5f, false)]
    public void The_picture_fills_the_window_at_every_quality(int samples, float scale, bool smooth) => Studio.Run(studio =>
    {
        studio.Scene.Pipeline = new PipelineSettings { Msaa = samples, RenderScale = scale, SmoothEdges = smooth };
        var camera = studio.Add<Camera>(default);
        (camera.Clear, camera.Background) = (CameraClear.Color, Color.FromHex("336699"));

        var picture = studio.Shoot();
        // Opposite corners are checked, because a picture scaled wrongly on its way to the window
        // would miss at least one of them.
        Assert.Equal(new Color32(0x33, 0x66, 0x99), picture[0, 0]);
        Assert.Equal(new Color32(0x33, 0x66, 0x99), picture[Studio.Size - 1, Studio.Size - 1]);
    });

    [Theory]
    [InlineData(1)]
    [InlineData(0.5f)]
    public void Smoothing_hides_the_steps_of_a_slanted_edge_and_nothing_else(float scale) => Studio.Run(studio =>
    {
        studio.Scene.Pipeline = new PipelineSettings { Msaa = 1, RenderScale = scale };
        // At 10 times its size and moved down by 5, the wall has its upper edge through the middle
        // of the view, where the turn by 10 degrees makes it slanted.
        var wall = studio.AddMesh(Shapes.Wall(), new Material("unlit"), new Vector3(0, -5, 1));
        wall.Transform.SetPose(wall.Transform.Position, Rotations.FromEuler(0, 0, 10));
        wall.Transform.LocalScale = new Vector3(10);
        var camera = studio.Add<Camera>(default);
        (camera.Clear, camera.Background) = (CameraClear.Color, Color.Black);

        var picture = studio.Shoot();

        var middle = Studio.Size / 2;
        var column = Enumerable.Range(0, Studio.Size).Select(y => picture[middle, y].G).ToArray();
        // Walking up one column crosses the edge once. At least one value between dark and bright
        // shows that it is smoothed, and more than six would be a blur.
        Assert.InRange(column.Count(green => green is > 20 and < 235), 1, 6);
        // The outermost pixels must equal those two further in, so smoothing leaves flat areas and
        // the border of the picture alone.
        Assert.Equal((column[2], column[^3]), (column[0], column[^1]));
    });

    [Theory]
    [InlineData(1, 1, true)]
    [InlineData(1, 0.5f, true)]
    [InlineData(1, 1, false)]
    [InlineData(4, 1, false)]
    public void Pictures_that_are_shown_late_come_in_order_and_look_the_same(int samples, float scale, bool smooth) => Studio.Run(studio =>
    {
        var device = studio.Renderer.Device;
        Assert.SkipUnless(device.Capabilities.IsSoftware, "A graphics card shows them at once.");
        studio.Scene.Pipeline = new PipelineSettings { Msaa = samples, RenderScale = scale, SmoothEdges = smooth };
        var wall = studio.AddMesh(Shapes.Wall(), new Material("unlit"), new Vector3(0, -5, 1));
        wall.Transform.LocalScale = new Vector3(10);
        studio.Add<Camera>(default).Clear = CameraClear.Color;
        studio.World.AddModule(new PlayerInput());
        var ui = studio.World.AddModule(new UserInterface(studio.World));
        studio.Add<Canvas>(default).Object.Add<Image>().Color = new Color(1, 0, 0, 0.4f);
        studio.Renderer.AddOverlay(new InterfaceRenderer(ui, studio.Renderer.Shaders).Draw);

        var shown = new List<Picture>();
        // The callback reads the picture at the moment it is shown, which may be later than the
        // Draw that made it.
        var late = new ForwardRenderer(studio.World, device, Studio.Shaders, show: () => shown.Add(Picture.Read(device.Gl)));
        late.AddOverlay(new InterfaceRenderer(ui, late.Shaders).Draw);
        for (var i = 1; i <= 3; i++)
        {
            wall.Transform.Rotation = Rotations.FromEuler(0, 0, 10 * i);
            studio.World.Frame(0.1);
            // The studio's renderer draws the same state at once. It goes first, so that it can't
            // overwrite the late picture before that is read.
            var expected = studio.Shoot();
            late.Draw();
            // After the i-th Draw, i - 1 pictures have been shown: each one waits while the one
            // before it comes out.
            Assert.Equal(i - 1, shown.Count);
            // No further Draw follows the third picture, so it has to be asked for at once or it
            // would stay unseen.
            late.Show(atOnce: i == 3);
            if (i < 3)
                continue;

            Assert.Equal(3, shown.Count);
            // Compares the last picture pixel by pixel with its counterpart; the wall was turned
            // in each step, so an older picture would not match.
            for (var at = 0; at < Studio.Size * Studio.Size; at++)
                AssertClose(expected[at % Studio.Size, at / Studio.Size], shown[2][at % Studio.Size, at / Studio.Size]);
        }
    });

    [Fact]
    public void A_late_picture_gives_way_when_the_window_has_another_size() => Studio.Run(studio =>
    {
        var device = studio.Renderer.Device;
        Assert.SkipUnless(device.Capabilities.IsSoftware, "A graphics card shows them at once.");
        studio.Add<Camera>(default);
        studio.Shoot();
        var shown = 0;
        var late = new ForwardRenderer(studio.World, device, Studio.Shaders, show: () => shown++);
        late.Draw();
        late.Show(atOnce: false);

        studio.World.Get<Screen>().Resize(Studio.Size / 2, Studio.Size / 2);
        late.Draw();
        // The waiting picture was made for the old size, so it is dropped and not shown in a
        // window it doesn't fit.
        Assert.Equal(0, shown);
        late.Show(atOnce: false);
        // One in all: the new picture came out even without atOnce, and the old one didn't follow
        // it.
        Assert.Equal(1, shown);
    });

    [Fact]
    public void A_shorter_view_leaves_out_what_is_far_and_thickens_the_haze() => Studio.Run(studio =>
    {
        studio.AddMesh(Shapes.Wall(), Shapes.Paint("FF0000"), new Vector3(0, 0, 6));
        var camera = studio.Add<Camera>(default);
        (camera.Far, camera.Clear, camera.Background) = (10, CameraClear.Color, Color.Black);
        studio.Scene.Settings = new RenderSettings { FogStart = 0, FogLength = 20 };
        var clear = studio.Shoot().Middle;

        // The limit becomes 8, so the wall at 6 is still seen, but through thicker haze.
        studio.Scene.Pipeline.ViewDistance = 0.8f;
        var hazy = studio.Shoot().Middle;
        studio.Scene.Pipeline.ViewDistance = 0.5f;

        Assert.True(hazy.B > clear.B, $"{hazy} is no hazier than {clear}.");
        // At half the distance the limit is 5, the wall is beyond it, and the black background is
        // left.
        Assert.Equal(new Color32(0, 0, 0), studio.Shoot().Middle);
    });

    [Fact]
    public void Levels_of_detail_dissolve_into_each_other() => Studio.Run(studio =>
    {
        studio.Scene.Pipeline.LodCrossFade = true;
        var group = studio.Add<LodGroup>(new Vector3(0, 0, 1));
        group.SetLevels(new LodLevel(0.5f, Wall("FF0000")), new LodLevel(0, Wall("0000FF")));
        var camera = studio.Add<Camera>(default);
        camera.Clear = CameraClear.Color;
        // Lets the group settle on its near level first, so that what follows is a change and not
        // a first choice.
        studio.Shoot();
        // The view is now about 3.5 units high at a distance of 1, so the wall fills less than a
        // third of it, below the 0.5 of the first level.
        camera.FieldOfView = 120;
        var shares = new List<float>();
        for (var i = 0; i < 4; i++)
        {
            studio.World.Frame(0.1);
            var picture = studio.Shoot();
            // A block of 16 by 16 pixels around the middle, from 24 to 39 each way, which the wall
            // still covers in the wider view.
            var pixels = Enumerable.Range(0, 256).Select(at => picture[24 + (at % 16), 24 + (at / 16)]).ToArray();
            Assert.All(pixels, pixel => Assert.True(pixel.R > 50 || pixel.B > 50, "There is a hole."));
            // The share of pixels that already show the blue level; it grows by about a third with
            // each frame of 0.1 s.
            shares.Add(pixels.Count(pixel => pixel.B > pixel.R) / 256f);
        }

        Assert.InRange(shares[0], 0.2f, 0.45f);
        Assert.InRange(shares[1], 0.55f, 0.8f);
        Assert.Equal(1, shares[3]);

        MeshRenderer Wall(string color) => studio.AddMesh(Shapes.Wall(), Shapes.Paint(color), new Vector3(0, 0, 1));
    });

    [Fact]
    public void A_long_rail_fades_only_where_it_covers_the_subject() => Studio.Run(studio =>
    {
        var camera = studio.Add<Camera>(default);
        camera.Clear = CameraClear.Color;
        var rail = studio.AddMesh(Shapes.Wall(), Shapes.Paint("FFFFFF"), new Vector3(2, 0, 5));
        rail.Transform.LocalScale = new Vector3(30, 4, 1);
        // There is no light in this scene, so the rail brings its own, and a change in brightness
        // must come from fading.
        rail.Material!.Set("_OwnLight", 1);
        rail.Object.Add<LodGroup>().SetLevels(new LodLevel(0, rail));
        var whole = Look();
        Assert.InRange(whole.Middle, 200, 255);

        // The subject now stands straight behind the middle of the rail, which is 5 units away.
        camera.Subject = new Vector3(0, 0, 10);
        var (middle, edge) = Look();
        Assert.InRange(middle, 20, 100);
        // The far end of the rail hides nothing of the subject, so it must keep exactly its
        // earlier brightness.
        Assert.Equal(whole.Edge, edge);

        // It runs behind the subject.
        camera.Subject = new Vector3(0, 0, 4);
        Assert.Equal(whole, Look());

        // The view would cut it open.
        rail.Transform.Position = new Vector3(2, 0, 0.5f);
        // So close to the camera the rail is left out as a whole, at the edge as well as in the
        // middle.
        Assert.Equal((0, 0), Look());

        // How bright it is in the middle and at the left edge. Neighbours are alike, or one would see a pattern.
        (int Middle, int Edge) Look()
        {
            var picture = studio.Shoot();
            return (At(Studio.Size / 2), At(0));

            int At(int x)
            {
                var (here, next) = (picture[x, Studio.Size / 2].G, picture[x + 1, Studio.Size / 2].G);
                Assert.InRange(next, here - 8, here + 8);
                return here;
            }
        }
    });

    [Fact]
    public void A_camera_tells_how_far_before_and_around_its_subject_things_fade() => Studio.Run(studio =>
    {
        var camera = studio.Add<Camera>(default);
        (camera.Clear, camera.Subject) = (CameraClear.Color, new Vector3(0, 0, 5.2f));
        var crown = studio.AddMesh(Shapes.Wall(), Shapes.Paint("FFFFFF"), new Vector3(0, 0, 5));
        crown.Transform.LocalScale = new Vector3(30, 30, 1);
        crown.Material!.Set("_OwnLight", 1);
        crown.Object.Add<LodGroup>().SetLevels(new LodLevel(0, crown));
        Assert.InRange(studio.Shoot().Middle.G, 200, 255);

        // A negative reach moves the limit past the subject, so the crown just before it fades as
        // well.
        camera.SubjectReach = -0.4f;
        var picture = studio.Shoot();
        Assert.InRange(picture.Middle.G, 20, 100);
        Assert.InRange(picture[0, Studio.Size / 2].G, 200, 255);

        // The wider radius carries the fading out to the left edge, which was still bright a
        // moment ago.
        camera.SubjectRadius = 8;
        Assert.InRange(studio.Shoot()[0, Studio.Size / 2].G, 20, 100);
    });

    [Fact]
    public void What_fades_doesnt_hide_what_fades_behind_it() => Studio.Run(studio =>
    {
        var camera = studio.Add<Camera>(default);
        (camera.Clear, camera.Subject) = (CameraClear.Color, new Vector3(0, 0, 12));
        AddTree("FFFFFF", 5);
        // Brightness of the near tree alone against black, faded since the subject stands behind
        // it at 12.
        var near = studio.Shoot().Middle;

        AddTree("FF0000", 8);

        // The red tree behind must add to what is seen. The upper limit makes sure that both are
        // still faded.
        Assert.InRange(studio.Shoot().Middle.R, near.R + 10, 150);

        void AddTree(string color, float z)
        {
            var tree = studio.AddMesh(Shapes.Wall(), Shapes.Paint(color).Set("_OwnLight", 1), new Vector3(0, 0, z));
            tree.Transform.LocalScale = new Vector3(4, 4, 1);
            tree.Object.Add<LodGroup>().SetLevels(new LodLevel(0, tree));
        }
    });

    [Fact]
    public void Shaders_of_loaded_materials_are_ready_before_they_are_seen() => Studio.Run(studio =>
    {
        studio.Add<Light>(default, Down);
        studio.Add<Camera>(default);
        // Prepares what the empty scene needs, before the material is handed over for upload.
        studio.Shoot();
        var material = Shapes.Paint("FF0000").SetKeyword("GLOSSY");
        studio.Scene.Uploads.Add(material);
        ShootUntilWarm(studio);

        // Nothing in the scene uses the material yet, so its shader can be in this count by way of
        // Uploads alone.
        var compiled = studio.Renderer.Shaders.Count;
        studio.AddMesh(Shapes.Wall(), material, new Vector3(0, 0, 1));
        studio.Shoot();

        // The first picture with the wall may not compile anything, as that would make the game
        // falter when something new appears.
        Assert.Equal(compiled, studio.Renderer.Shaders.Count);
    });

    [Fact]
    public void Shaders_of_what_stands_out_of_view_are_ready_before_it_is_seen() => Studio.Run(studio =>
    {
        studio.Add<Light>(default, Down);
        studio.Add<Camera>(default);
        studio.Shoot();
        var place = new SceneObject("Behind", studio.World.Scenes.Active).Transform;
        // Behind the camera, which looks along Z from the origin, so the wall isn't drawn until it
        // is moved to 1.
        place.Position = new Vector3(0, 0, -50);
        place.Object.Add(new MeshRenderer { Mesh = Shapes.Wall(), Material = Shapes.Paint("FF0000").SetKeyword("GLOSSY") });
        // Unlike a loaded material, this one was not added to Uploads: standing in the scene has
        // to be enough.
        ShootUntilWarm(studio);

        var compiled = studio.Renderer.Shaders.Count;
        place.Position = new Vector3(0, 0, 1);
        studio.Shoot();

        Assert.Equal(compiled, studio.Renderer.Shaders.Count);
    });

    [Fact]
    public void A_steady_frame_allocates_nothing() => Studio.Run(studio =>
    {
        studio.Add<Light>(default, Down);
        for (var i = 0; i < 20; i++)
            studio.AddMesh(Shapes.Wall(), Shapes.Paint("FFFFFF"), new Vector3(0, 0, 5 + i));

        studio.Add<Camera>(default);
        // The first frames may compile shaders and grow lists. Measuring starts once that is done.
        for (var i = 0; i < 3; i++)
            Frame();

        Assert.Equal(0, Garbage.Of(Frame));

        void Frame()
        {
            studio.World.Frame(0.01);
            // Draws directly, since Shoot would also build a picture, and that would be counted.
            studio.Renderer.Draw();
        }
    });

    private static Camera LookDown(Studio studio)
    {
        var camera = studio.Add<Camera>(new Vector3(0, 4, 0), Down);
        // Cleared to a colour, so the sky adds neither light pixels nor draws to what the tests
        // measure.
        camera.Clear = CameraClear.Color;
        return camera;
    }

    /// <summary>The tone curve in its exact form.</summary>
    private static Color Tone(Vector4 light)
    {
        // Brightness of the colour as the eye weighs it. Each channel is pushed away from it by a
        // tenth, so a channel's result depends on all three.
        var luma = (light.X * 0.2126f) + (light.Y * 0.7152f) + (light.Z * 0.0722f);
        return Color.FromLinear(new Vector4(Curve(light.X), Curve(light.Y), Curve(light.Z), 1));

        float Curve(float value)
        {
            // That push can go below zero: for pure red the brightness is 0.2126 and green would
            // become -0.021, so it is cut off.
            var c = MathF.Max(0, luma + ((value - luma) * 1.1f));
            // Straight up to 0.72, then bending towards 1 without a kink. White light of strength
            // 1 gives 0.72 + 0.28 * 0.632, about 0.897.
            return c < 0.72f ? c : 0.72f + (0.28f * (1 - MathF.Exp(-(c - 0.72f) / 0.28f)));
        }
    }

    private static void AssertClose(Color expected, Color32 seen)
    {
        var wanted = (Color32)expected;
        // The channel that is furthest off decides; alpha isn't compared. Four steps of 255 leave
        // room for rounding on the way through the shaders.
        var off = Math.Max(Math.Abs(wanted.R - seen.R), Math.Max(Math.Abs(wanted.G - seen.G), Math.Abs(wanted.B - seen.B)));
        Assert.True(off <= 4, $"{seen} should be {wanted}.");
    }

    private static void ShootUntilWarm(Studio studio)
    {
        // Draws at least once before looking at Coverage, so that what was just added is taken
        // into account, and goes on until it reaches 1.
        do
            studio.Shoot();
        while (studio.Scene.Uploads.Coverage < 1);
    }
}
