namespace Engine.Graphics;

/// <summary>What a camera finds in its target before it draws.</summary>
public enum CameraClear
{
    Sky,
    Color,

    /// <summary>The picture of the camera before it stays; depth starts anew.</summary>
    Depth,
    Nothing,
}

/// <summary>Looks along its object's forward direction. The last enabled one that draws on the window is the main camera.</summary>
public sealed class Camera : Component
{
    /// <summary>Whoever is made to see farther looks out into the distance, and not along a level.</summary>
    private const float LongestShortened = 1000;

    /// <summary>So many times farther a backdrop lies in clear air. Else its mountains would cut off land that is still seen.</summary>
    private const float RoomInClearAir = 2.5f;

    private RenderScene? scene;
    private int depth;

    /// <summary>From the bottom to the top of the picture, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.3f;

    /// <summary>What it was made to see, in metres. <see cref="ViewEnd"/> is what it sees in fact.</summary>
    public float Far { get; set; } = 1000;

    /// <summary>Neither the level nor the quality may shorten its view.</summary>
    public bool KeepsFar { get; set; }

    /// <summary>
    /// Where its view ends, in metres: the one place that knows. Levels and quality shorten the views that lead through the land, but no
    /// pictures of a flat thing and no views into the far distance.
    /// </summary>
    public float ViewEnd => KeepsFar || IsOrthographic || Far > LongestShortened
        ? Far
        : (Scene.Settings.ViewEnd ?? Far) * Scene.Settings.ViewDistance * Scene.Pipeline.ViewDistance;

    /// <summary>Nothing can be drawn beyond it. A backdrop that must lie behind all land belongs just before it.</summary>
    public float FarPlane => MathF.Max(Far, ViewEnd) * (Scene.Settings.ViewEnd is null ? 1 : RoomInClearAir);

    public bool IsOrthographic { get; set; }

    /// <summary>Half the height that an orthographic camera sees, in metres.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>The part of the target that is drawn on, in fractions from the bottom left corner.</summary>
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>The layers that it sees; see <see cref="LayerMask"/>.</summary>
    public int CullingMask { get; set; } = LayerMask.All;

    public CameraClear Clear { get; set; } = CameraClear.Sky;

    public Color Background { get; set; } = Color.Black;

    /// <summary>Where to draw, or null for the window. A target with several colours gets all outputs of the shaders.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>A place that must stay visible: whatever stands before it fades. Null for none.</summary>
    public Vector3? Subject { get; set; }

    /// <summary>In metres. Trees and the like that stand nearer to the subject fade only where they cover it.</summary>
    public float RoomBeforeSubject { get; set; } = 2;

    /// <summary>
    /// In metres towards the camera: what is nearer to the subject than this belongs to it, or carries it, and doesn't fade. Below 0 also things
    /// fade that the subject is in the midst of.
    /// </summary>
    public float SubjectReach { get; set; } = 1.1f;

    /// <summary>In metres around the subject: what fades only where it covers that fades so far.</summary>
    public float SubjectRadius { get; set; } = 1.7f;

    /// <summary>Cameras draw in ascending order.</summary>
    public int Depth
    {
        get => depth;
        set
        {
            depth = value;
            if (!IsRunning)
                return;

            Scene.Remove(this);
            Scene.Add(this);
        }
    }

    public Matrix4x4 ViewMatrix =>
        Matrix4x4.CreateLookToLeftHanded(Transform.Position, Transform.Forward, Transform.Up);

    public Matrix4x4 ProjectionMatrix => Projection(Near, FarPlane);

    /// <summary>The part of the target in pixels.</summary>
    public Rect PixelArea
    {
        get
        {
            var size = Target is null ? Scene.Screen.Size : new Vector2(Target.Width, Target.Height);
            return new Rect(Viewport.X * size.X, Viewport.Y * size.Y, Viewport.Width * size.X, Viewport.Height * size.Y);
        }
    }

    private RenderScene Scene => scene ??= RenderScene.Of(World);

    /// <summary>X and Y go from 0 to 1 across the viewport; Z is the distance ahead in metres, negative behind the camera.</summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        var seen = Vector3.Transform(world, ViewMatrix);
        var clip = Vector4.Transform(new Vector4(seen, 1), ProjectionMatrix);
        return new Vector3((clip.X / clip.W * 0.5f) + 0.5f, (clip.Y / clip.W * 0.5f) + 0.5f, seen.Z);
    }

    /// <param name="screen">Pixels from the bottom left; Z is the distance ahead in metres.</param>
    public Vector3 ScreenToWorld(Vector3 screen)
    {
        var area = PixelArea;
        var x = ((screen.X - area.X) / area.Width * 2) - 1;
        var y = ((screen.Y - area.Y) / area.Height * 2) - 1;
        var halfHeight = IsOrthographic ? OrthographicSize : screen.Z * MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);
        var seen = new Vector3(x * halfHeight * area.Width / area.Height, y * halfHeight, screen.Z);
        return Transform.Position + Vector3.Transform(seen, Transform.Rotation);
    }

    /// <summary>From the near plane through a pixel.</summary>
    public Ray ScreenRay(Vector2 screen)
    {
        var origin = ScreenToWorld(new Vector3(screen, Near));
        return new Ray(origin, Vector3.Normalize(ScreenToWorld(new Vector3(screen, Near + 1)) - origin));
    }

    /// <param name="far">Another end of the view than the camera's own.</param>
    /// <param name="near">And another near end.</param>
    public Frustum GetFrustum(float? far = null, float? near = null) => new(ViewMatrix * Projection(near ?? Near, far ?? ViewEnd));

    protected override void OnEnabled() => Scene.Add(this);

    protected override void OnDisabled() => Scene.Remove(this);

    private Matrix4x4 Projection(float near, float far)
    {
        var area = PixelArea;
        var aspect = area.Height > 0 ? area.Width / area.Height : 1;
        return IsOrthographic
            ? Projections.Orthographic(OrthographicSize * aspect, OrthographicSize, near, far)
            : Projections.Perspective(FieldOfView, aspect, near, far);
    }
}
