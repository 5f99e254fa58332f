namespace Engine.Physics.Simulation;

/// <summary>
/// Where a body is: in the simulation, and as its transform shows it. Others may write the transform at any time, so whoever
/// reads or shows a pose first takes over what they wrote.
/// </summary>
internal sealed class BodyPose
{
    private readonly Transform transform;
    private Pose previous;
    private Pose shown;
    private int shownVersion;

    public BodyPose(Transform transform)
    {
        this.transform = transform;
        Simulated = previous = shown = new Pose(transform.Position, transform.Rotation);
        shownVersion = transform.Version;
    }

    public Pose Simulated { get; private set; }

    public void BeginStep() => previous = Simulated;

    /// <summary>Moves on within a step: smoothly for the eye.</summary>
    public void Glide(Pose pose) => Simulated = pose;

    /// <summary>Moves at once, without a way in between.</summary>
    public void Jump(Vector3? position, Quaternion? rotation)
    {
        TakeTransform();
        Take(position, rotation);
        Show(new Pose(position ?? shown.Position, rotation ?? shown.Rotation));
    }

    /// <returns>Whether somebody else has moved the object.</returns>
    public bool TakeTransform()
    {
        if (transform.Version == shownVersion)
            return false;

        shownVersion = transform.Version;
        var before = shown;
        shown = new Pose(transform.Position, transform.Rotation);
        if (shown == before)
            return false;

        // What they left alone goes on moving smoothly.
        Take(shown.Position == before.Position ? null : shown.Position, shown.Rotation == before.Rotation ? null : shown.Rotation);
        return true;
    }

    /// <summary>For code that runs within a physics step.</summary>
    public void ShowSimulated()
    {
        if (shown != Simulated)
            Show(Simulated);
    }

    /// <summary>For frames and cameras.</summary>
    public void ShowBetweenSteps(float fraction)
    {
        var pose = Pose.Between(previous, Simulated, fraction);
        if (shown != pose)
            Show(pose);
    }

    private void Take(Vector3? position, Quaternion? rotation)
    {
        Simulated = new Pose(position ?? Simulated.Position, rotation ?? Simulated.Rotation);
        previous = new Pose(position ?? previous.Position, rotation ?? previous.Rotation);
    }

    private void Show(Pose pose)
    {
        transform.SetPose(pose.Position, pose.Rotation);

        // Below a parent, what one reads is not to the last digit what one wrote.
        shown = transform.Parent is null ? pose : new Pose(transform.Position, transform.Rotation);
        shownVersion = transform.Version;
    }
}
