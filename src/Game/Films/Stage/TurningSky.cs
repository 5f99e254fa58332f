namespace Game.Films;

/// <summary>The rays behind a film turn slowly, also while the game rests.</summary>
internal sealed class TurningSky : Component, IFrameUpdate
{
    private const float DegreesPerSecond = 8;

    public void FrameUpdate() => Transform.LocalRotation *= Rotations.FromEuler(0, 0, DegreesPerSecond * World.Clock.UnscaledDelta);
}
