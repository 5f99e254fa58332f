/*
 * Checks that a box is measured anew along the axes after it was turned and moved.
 */
namespace Engine.Tests.Maths;

public class BoundsTests
{
    [Fact]
    public void A_turned_box_grows_until_it_holds_all_corners()
    {
        var box = Bounds.FromCenter(Vector3.Zero, new Vector3(2, 2, 2));

        var turned = box.Transform(Matrix4x4.CreateRotationY(MathF.PI / 4) * Matrix4x4.CreateTranslation(5, 0, 0));

        // The corners are √2 from the middle, which is moved to 5.
        Assert.Equal(5 + MathF.Sqrt(2), turned.Max.X, 0.0001f);
        Assert.Equal(1, turned.Max.Y, 0.0001f);
    }
}
