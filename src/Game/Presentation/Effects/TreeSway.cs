using Game.World.Scenery;

namespace Kestrun.Whirlix.Fx;

/// <summary>A tree that was hit sways to and fro, ever less, and then stands as before.</summary>
internal sealed class TreeSway
{
    private const float Degrees = 7;
    private const float TimesPerSecond = 2.6f;
    private const float Seconds = 1.8f;

    private SceneryRenderer? stretch;
    private int tree;
    private Vector3 axis;
    private float seconds;

    /// <param name="scenery">Draws the tree.</param>
    /// <param name="index">Of the tree there.</param>
    /// <param name="push">The way of what hit it.</param>
    public void Begin(SceneryRenderer scenery, int index, Vector3 push)
    {
        End();
        (stretch, tree, seconds) = (scenery, index, 0);
        axis = Vector3.Cross(Vector3.UnitY, push).NormalizedOrZero();
    }

    public void Advance(float delta)
    {
        if (!stretch.Exists())
            return;

        seconds += delta;
        var strength = 1 - (seconds / Seconds);
        if (strength > 0)
            stretch.Lean(tree, Rotations.AngleAxis(Degrees * strength * strength * MathF.Sin(seconds * TimesPerSecond * MathF.Tau), axis));
        else
            End();
    }

    public void End()
    {
        stretch.OrNull()?.StandUpright();
        stretch = null;
    }
}
