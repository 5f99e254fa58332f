namespace Game.Presentation;

/// <summary>A value that follows its target softly.</summary>
internal struct Damped
{
    private float velocity;

    public float Value { get; private set; }

    public void Follow(float target, float smoothTime, float delta) =>
        Value = Smoothing.Damp(Value, target, ref velocity, smoothTime, delta);

    /// <summary>For degrees: takes the shortest way round.</summary>
    public void FollowAngle(float target, float smoothTime, float delta) =>
        Value = Smoothing.DampAngle(Value, target, ref velocity, smoothTime, delta);

    /// <summary>Jumps there, and goes on from there at that speed.</summary>
    public void Set(float value, float speed = 0) => (Value, velocity) = (value, speed);
}
