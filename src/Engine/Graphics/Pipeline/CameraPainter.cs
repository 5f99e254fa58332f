/*
 * Turns a scene into pictures, one camera after another. BeginFrame sets the shader switches and
 * frame values that all cameras share; then each camera needs Begin, which paints the shadow
 * cascades and fills the visible list, and after it Paint, which draws that list and empties it.
 * What Begin finds is kept in fields, so a second Begin before Paint would replace it. Shaders get
 * the frame values only through Upload, which each change of view has to call.
 */
using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>Draws what one camera sees: shadows first, then solid things, the sky, and see-through things.</summary>
internal sealed class CameraPainter
{
    private static readonly ShaderProperty ToWorldDirection = "_ToWorldDirection";
    private static readonly ShaderProperty Reflection = "_Reflection";

    private readonly GraphicsDevice device;
    private readonly RenderScene scene;
    private readonly Clock clock;
    private readonly MaterialPrograms programs;
    private readonly DrawListPainter painter;
    private readonly ScenePicker picker;
    private readonly ShadowMap shadows = new();
    private readonly StandInShadows standInShadows;
    private readonly DepthCopy depth = new();
    private readonly GpuBuffer frameBuffer;
    /// <summary>
    /// Filled by Begin and emptied by Paint. PaintInto borrows it as well and counts on finding it
    /// empty.
    /// </summary>
    private readonly DrawList visible = new();
    private readonly DrawList casters = new() { IsShadowPass = true };
    private readonly Material gradient = new("sky") { Cull = CullMode.None, DepthWrite = false };

    /// <summary>Asked whether the driver takes the shader: some that can compute have their own idea of the language.</summary>
    private readonly Material grassCull = new(ComputeGrassRenderer.CullShader);
    /// <summary>
    /// Gathered step by step in BeginFrame, Begin and Aim; a change reaches the shaders with the
    /// next Upload.
    /// </summary>
    private FrameValues frame;
    /// <summary>
    /// Empty when the current camera has none; otherwise shadows are made even if the settings have
    /// them off.
    /// </summary>
    private Bounds standIns;
    private bool hasShadows;

    public CameraPainter(GraphicsDevice device, MaterialPrograms programs, RenderScene scene, Clock clock)
    {
        this.device = device;
        this.scene = scene;
        this.clock = clock;
        this.programs = programs;
        painter = new DrawListPainter(device, programs);
        picker = new ScenePicker(scene);
        standInShadows = new StandInShadows(device, painter, picker);
        frameBuffer = new GpuBuffer(device, GpuBufferKind.Values, stream: true);
    }

    /// <summary>Whether see-through things need to know what is behind them.</summary>
    public bool ReadsDepth => scene.Pipeline.DepthTexture && programs.ReadDepth;

    /// <summary>Takes over the settings that all cameras share.</summary>
    public void BeginFrame()
    {
        var settings = scene.Pipeline;
        frame.SetAir(scene.Settings, settings);
        // A wish for the compute shader alone isn't enough: the device must be able to compute and
        // the program must exist, or grass falls back to the processor. The program is asked for
        // last, only when the rest holds.
        visible.ComputesGrass = device.Capabilities.Compute && scene.GrassRenderer switch
        {
            GrassRendererType.ComputeShader => true,
            GrassRendererType.Universal => false,
            // There the processor would compute too, and for all tufts.
            _ => !device.Capabilities.IsSoftware,
        } && programs.Get(grassCull, ShaderPass.LitWithoutShadows) is not null;
        casters.ComputesGrass = visible.ComputesGrass;
        programs.SetPipeline("FOG_PLAIN", scene.Settings.FogMode != FogMode.Haze);
        var reflection = settings.CustomReflections ? scene.Settings.CustomReflection : null;
        scene.Globals.Set(Reflection, reflection);
        programs.SetPipeline("MIRRORS_PICTURE", reflection is not null);
        programs.SetPipeline("CORNER_LIGHT", settings.CornerLight || scene.Settings.CornerLight);
        programs.SetPipeline("SOFT_SHADOWS", settings.SoftShadows && scene.Sun is null or { Shadows: LightShadows.Soft });
        // Two cascades set the first switch only; three or more set both.
        programs.SetPipeline("CASCADE_SHADOWS", settings.UsedShadowCascades > 1);
        programs.SetPipeline("FOUR_CASCADE_SHADOWS", settings.UsedShadowCascades > 2);
    }

    /// <summary>Finds out what a camera sees and throws its shadows. <see cref="Paint"/> then needs only to draw it.</summary>
    public void Begin(Camera camera)
    {
        frame.CameraPosition = new Vector4(camera.Transform.Position, (float)clock.Time);
        frame.SetSun(scene.Sun);
        picker.ChooseDetail(camera, clock.UnscaledDelta);
        // Scaled so that it falls one metre: a forward of (0.6, -0.8, 0) becomes (0.75, -1, 0).
        // The limit of 0.1 keeps it from growing without end when the sun is at the horizon.
        casters.Sunbeam = scene.Sun is { } sun ? sun.Transform.Forward / MathF.Max(-sun.Transform.Forward.Y, 0.1f) : default;
        standIns = picker.FindStandIns(camera, casters.Sunbeam);
        hasShadows = PaintShadows(camera);
        visible.CameraToWorld = camera.Transform.LocalToWorld;
        visible.FinestLevel = scene.Pipeline.MaximumLodLevel;
        picker.Pick(visible, camera.GetFrustum(), camera.CullingMask);
        visible.Sort();
    }

    /// <summary>Draws what <see cref="Begin"/> has found.</summary>
    public void Paint(Camera camera, RenderTarget? target)
    {
        if (hasShadows)
            shadows.Finish(device);

        programs.SetPipeline("SHADOWS", hasShadows && standIns.IsEmpty);
        Aim(camera, target);
        PrepareFor(visible);
        // Begin has sorted the list, so this index parts it: solid things lie before it, the sky
        // queue and see-through things from it on.
        var sky = visible.FirstOfQueue(RenderQueue.Sky);
        painter.Paint(visible, 0, sky, scene.Globals);
        if (hasShadows && !standIns.IsEmpty)
            standInShadows.Paint(camera, standIns, casters.Sunbeam, scene.Globals);

        if (camera.Clear == CameraClear.Sky)
            PaintSky(camera);

        // Taken after the solid things and before the see-through ones, so that these find only
        // what is behind them. Without any of them the copy is spared.
        if (ReadsDepth && sky < visible.Count)
            depth.Take(device, target, scene.Globals);

        painter.Paint(visible, sky, visible.Count, scene.Globals);
        visible.Clear();
    }

    /// <summary>Computes, or draws into a texture, on the game's behalf and outside of all cameras.</summary>
    public void Prepare(in Preparation work)
    {
        if (work.Target is { } target)
            PaintInto(target, work);
        else if (programs.Get(work.Material, ShaderPass.LitWithoutShadows) is { } program)
            device.Compute(program, work.Material.Values, scene.Globals, work.Groups);
    }

    private void PrepareFor(DrawList list)
    {
        // The span looks straight into the list, so no work may add to or remove from its
        // preparations meanwhile.
        foreach (ref readonly var work in CollectionsMarshal.AsSpan(list.Preparations))
            Prepare(work);
    }

    private void PaintInto(RenderTarget target, in Preparation draw)
    {
        device.Target = target;
        if (draw.Clear is { } color)
            device.Clear(color);

        frame.TargetSize = SizeOf(target.Width, target.Height);
        Upload(draw.ToTarget);
        // The range 0 to 1 below paints just this one draw, which is why the list must be empty
        // beforehand. Between Begin and Paint this would wipe out what the camera sees.
        visible.Traits = DrawTraits.Usual with { ReceivesShadows = false };
        visible.Add(draw.Geometry ?? FullScreen.Triangle, 0, draw.Material, Matrix4x4.Identity);
        visible.Sort();
        painter.Paint(visible, 0, 1, scene.Globals);
        visible.Clear();
    }

    private bool PaintShadows(Camera camera)
    {
        var settings = scene.Pipeline;
        if ((!settings.HasShadows && standIns.IsEmpty) || scene.Sun is not { Shadows: not LightShadows.None } sun)
            return false;

        shadows.Place(camera, sun, settings, scene.Globals, standIns);
        device.Target = shadows.Target;
        device.Clear(null);
        // The viewer's place, not the sun's: grass measures its reach from here, so its shadows
        // end by distance from the camera.
        casters.CameraToWorld = camera.Transform.LocalToWorld;
        for (var i = 0; i < shadows.Count; i++)
        {
            shadows.BeginCascade(device, i);
            Upload(shadows[i].ViewProjection);
            // Only the slice of the view that this cascade serves, never starting before the
            // camera's near plane.
            casters.Receivers = camera.GetFrustum(shadows[i].End, MathF.Max(shadows[i].Nearest, camera.Near));
            // Near crowns would darken themselves if their shadows came from fuller ones.
            casters.FinestLevel = Math.Max(settings.MaximumLodLevel, settings.CoarseShadows && i > 0 ? 2 : 0);
            picker.Pick(casters, new Frustum(shadows[i].ViewProjection), camera.CullingMask);
            casters.Sort();
            PrepareFor(casters);
            painter.Paint(casters, 0, casters.Count, scene.Globals);
            // The next cascade fills the same list, and would draw these casters again.
            casters.Clear();
        }

        // Only written to frame here; Aim uploads it before the camera's own picture is drawn.
        shadows.Describe(ref frame, settings);
        return true;
    }

    /// <summary>Chooses and clears the camera's part of the target, and tells the shaders about it.</summary>
    private void Aim(Camera camera, RenderTarget? target)
    {
        device.Target = target;
        var (width, height) = target is null ? device.ScreenSize : (target.Width, target.Height);
        var part = camera.Viewport;
        // The viewport is in parts of the target: X and Width of 0.5 on 1920 pixels give the right
        // half, from 960 and 960 wide.
        var area = new PixelRect(
            (int)MathF.Round(part.X * width), (int)MathF.Round(part.Y * height),
            (int)MathF.Round(part.Width * width), (int)MathF.Round(part.Height * height));
        device.Viewport = area;
        device.Scissor = area;
        if (camera.Clear != CameraClear.Nothing)
            device.Clear(camera.Clear == CameraClear.Color ? camera.Background : null);

        frame.TargetSize = SizeOf(width, height);
        frame.Clip = new Vector4(camera.Near, camera.FarPlane, 0, 0);
        // The last value is pixels per metre at a distance of one metre: with a vertical view of
        // 90 degrees M22 is 1, so 1080 pixels of height give 540.
        if (LineOfSight.Of(camera) is { } sight)
            frame.Subject = sight.Mark(camera.WorldToViewport(sight.Subject), area, camera.ProjectionMatrix.M22 * area.Height / 2);

        // Comes last, as it sends all of frame, with the size, clip and subject set above.
        Upload(camera.ViewMatrix * camera.ProjectionMatrix);
    }

    private void PaintSky(Camera camera)
    {
        var material = scene.Settings.SkyMaterial ?? gradient;
        if (programs.Get(material, ShaderPass.LitWithoutShadows) is not { } program)
            return;

        var projection = camera.ProjectionMatrix;
        // Undoes the projection, then turns with the camera: with M22 at 2 the upper edge, 1,
        // becomes 0.5 for each unit of depth. The camera's position is left out, so the sky
        // doesn't shift as it moves.
        var toWorld = Matrix4x4.CreateScale(1 / projection.M11, 1 / projection.M22, 1)
            * Matrix4x4.CreateFromQuaternion(camera.Transform.Rotation);
        scene.Globals.Set(ToWorldDirection, toWorld);
        // Tests depth so that solid things, already drawn, stay in front, and writes none so that
        // the sky hides nothing.
        device.State = new RenderState(BlendMode.Opaque, CullMode.None, DepthTest: true, DepthWrite: false);
        device.Use(program, material.Values, scene.Globals);
        device.Draw(FullScreen.Triangle);
    }

    /// <summary>
    /// The reciprocals spare shaders a division: 800 by 500 gives 0.00125 and 0.002.
    /// </summary>
    private static Vector4 SizeOf(int width, int height) => new(width, height, 1f / width, 1f / height);

    private void Upload(in Matrix4x4 viewProjection)
    {
        frame.ViewProjection = viewProjection;
        frameBuffer.SetData(MemoryMarshal.CreateReadOnlySpan(ref frame, 1));
        frameBuffer.BindToBlock(ShaderProgram.FrameBlock);
    }
}
