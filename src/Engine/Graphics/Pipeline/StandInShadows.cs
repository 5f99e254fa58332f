namespace Engine.Graphics;

/// <summary>
/// Lays the shadows of stand-ins over surfaces that are painted already. So only the pixels around them cost anything: surfaces that look
/// into the shadow map themselves do so for every pixel.
/// </summary>
internal sealed class StandInShadows(GraphicsDevice device, DrawListPainter painter, ScenePicker picker)
{
    private readonly DrawList surfaces = new() { Cover = new Material("shade", "Shadow of a stand-in").MakeTransparent(BlendMode.Multiply) };

    /// <param name="casters">Where they are.</param>
    /// <param name="sunbeam">See <see cref="DrawList.Sunbeam"/>.</param>
    public void Paint(Camera camera, in Bounds casters, Vector3 sunbeam, ShaderValues globals)
    {
        surfaces.CameraToWorld = camera.Transform.LocalToWorld;
        (surfaces.Casters, surfaces.Sunbeam, surfaces.Lowest) = (casters, sunbeam, casters.Min.Y);
        picker.Pick(surfaces, camera.GetFrustum(), camera.CullingMask);
        if (surfaces.Count > 0)
        {
            var view = device.Scissor;
            device.Scissor = PixelsOf(camera, casters, sunbeam);
            surfaces.Sort();
            painter.Paint(surfaces, 0, surfaces.Count, globals);
            device.Scissor = view;
        }

        surfaces.Clear();
    }

    /// <summary>Where in the picture the shadow can lie: on ground between the lowest that there is and the middle of what casts.</summary>
    private PixelRect PixelsOf(Camera camera, in Bounds casters, Vector3 sunbeam)
    {
        var toPicture = camera.ViewMatrix * camera.ProjectionMatrix;
        var (min, max) = (Vector2.One, -Vector2.One);
        for (var i = 0; i < 16; i++)
        {
            var corner = new Vector3(
                (i & 1) == 0 ? casters.Min.X : casters.Max.X,
                (i & 2) == 0 ? casters.Min.Y : casters.Max.Y,
                (i & 4) == 0 ? casters.Min.Z : casters.Max.Z);
            var ground = (i & 8) == 0 ? surfaces.Lowest : casters.Center.Y;
            var place = Vector4.Transform(new Vector4(corner + (sunbeam * (corner.Y - ground)), 1), toPicture);
            if (place.W < camera.Near)
                return device.Viewport;

            var seen = Vector2.Clamp(new Vector2(place.X, place.Y) / place.W, -Vector2.One, Vector2.One);
            (min, max) = (Vector2.Min(min, seen), Vector2.Max(max, seen));
        }

        var view = device.Viewport;
        var size = new Vector2(view.Width, view.Height) / 2;
        var (from, to) = ((min + Vector2.One) * size, (max + Vector2.One) * size);
        return new PixelRect(view.X + (int)from.X, view.Y + (int)from.Y, (int)(to.X - from.X) + 1, (int)(to.Y - from.Y) + 1);
    }
}
