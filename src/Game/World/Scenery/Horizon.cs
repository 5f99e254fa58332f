using Engine.Graphics;
using Game.World.Courses;

namespace Game.World.Scenery;

/// <summary>
/// Draws mountains and clouds that stay as far away as they look, because they move along with the camera. They fit just
/// before the end of the farthest view that the quality allows, and so behind all land, however little of that a level shows.
/// Their light and haze are those of the sky, which may change along the road.
/// </summary>
internal sealed class Horizon : Renderer, IFrameUpdate
{
    private const float PartOfView = 0.97f;

    /// <summary>All colours of the sky above the horizon are at least so bright by day. Below a darker one white peaks would glow.</summary>
    private const float Daylight = 0.32f;

    private static readonly ShaderProperty Light = "_Daylight";

    private readonly (SceneryModel Model, Matrix4x4 Place)[] landmarks;
    private readonly float reach;
    private RenderScene scene = null!;

    public Horizon(IEnumerable<(SceneryModel Model, Landmark Landmark)> landmarks)
    {
        this.landmarks = [.. landmarks.Select(each => (each.Model, PlaceOf(each.Landmark)))];
        reach = this.landmarks.Max(each => FarthestCorner(each.Model.Bounds.Transform(each.Place)));
        (ShadowCasting, ReceivesShadows) = (ShadowCasting.Off, false);
    }

    /// <summary>Around the camera, so it is always in view.</summary>
    public override Bounds Bounds => Bounds.FromCenter(Vector3.Zero, new Vector3(1e6f));

    public void FrameUpdate()
    {
        var air = scene.Settings;
        var sun = Vector4.Lerp(Vector4.One, air.Sun?.Color.ToLinear() ?? Vector4.One, 0.35f);
        scene.Globals.Set(Light, sun * Vector4.Min(Vector4.One, air.SkyLow.ToLinear() / Daylight));
    }

    protected override void Submit(DrawList draws)
    {
        var (place, camera) = (draws.CameraToWorld.Translation, scene.MainCamera);
        var (near, far) = (Around(place, camera?.ViewEnd ?? reach), Around(place, scene.Pipeline.ViewDistance * (camera?.FarPlane ?? reach)));
        foreach (var (model, landmark) in landmarks)
        {
            // What is in view from the camera's place also is when it stands nearer and is that much smaller.
            if (!draws.Sees(model.Bounds.Transform(landmark * near)))
                continue;

            var matrix = landmark * far;
            model.Submit(draws, matrix, model.Bounds.Transform(matrix).Size.Y, finest: 1);
        }
    }

    private Matrix4x4 Around(Vector3 eye, float end) => Matrix4x4.CreateScale(PartOfView * end / reach) * Matrix4x4.CreateTranslation(eye);

    protected override void OnCreated() => scene = RenderScene.Of(World);

    private static Matrix4x4 PlaceOf(Landmark landmark)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(landmark.AzimuthDegrees));
        return Matrix4x4.CreateScale(landmark.Scale) * Matrix4x4.CreateRotationY(float.DegreesToRadians(landmark.YawDegrees))
            * Matrix4x4.CreateTranslation(sin * landmark.Distance, landmark.Height, cos * landmark.Distance);
    }

    private static float FarthestCorner(Bounds bounds) => Vector3.Max(Vector3.Abs(bounds.Min), Vector3.Abs(bounds.Max)).Length();
}
