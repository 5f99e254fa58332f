/*
 * Gives the ground its shape, a patch of a ball whose top lies at the origin. Build takes each
 * vertex and normal from Stand, so whatever is placed by Stand rests on the same surface that is
 * drawn.
 */
using Engine.Graphics;

namespace Game.Films;

/// <summary>The ground of all films: a ball, so that whoever comes from the side comes over the hill.</summary>
internal static class Planet
{
    private const float Radius = 17;
    private const float HalfWidth = 14.4f;
    private const float Near = -4;
    private const float Far = 8.5f;
    private const float StripeWidth = 1.2f;
    private const int Rows = 12;

    /// <summary>Where something stands, and how it is turned there.</summary>
    public static (Vector3 Ground, Quaternion Upright) Stand(float x, float z)
    {
        // The floor of 1 keeps the root real beyond the ball's rim: x = 20 gives a point low on
        // its side instead of NaN.
        var height = MathF.Sqrt(MathF.Max((Radius * Radius) - (x * x) - (z * z), 1));
        var up = Vector3.Normalize(new Vector3(x, height, z));
        // Within the rim x and z stay as given: x = 8, z = 0 has height 15 and lands at (8, -2,
        // 0).
        return ((up * Radius) - new Vector3(0, Radius, 0), Rotations.FromTo(Vector3.UnitY, up));
    }

    /// <summary>Mown in stripes.</summary>
    public static Mesh Build(FilmColors colors)
    {
        var mesh = new MeshBuilder();
        // 28.8 / 1.2 makes 24; rounding keeps a float error from dropping a stripe.
        var stripes = (int)MathF.Round(2 * HalfWidth / StripeWidth);
        for (var i = 0; i < stripes; i++)
        {
            var (left, color) = (-HalfWidth + (i * StripeWidth), (Color32)(i % 2 == 0 ? colors.Ground : colors.Stripe));
            for (var row = 0; row <= Rows; row++)
            {
                var z = Numbers.Lerp(Near, Far, (float)row / Rows);
                var (a, b) = (Add(left, z), Add(left + StripeWidth, z));
                // Each row adds two vertices, so those of the row before are 2 back.
                if (row > 0)
                    mesh.AddQuad(a - 2, a, b, b - 2);
            }

            int Add(float x, float z)
            {
                var (ground, upright) = Stand(x, z);
                return mesh.AddVertex(ground, Vector3.Transform(Vector3.UnitY, upright), color);
            }
        }

        return mesh.Build("Planet");
    }
}
