namespace Engine;

/// <summary>Where an object is: its pose below its parent, and the tree itself. Metres; x right, y up, z forward.</summary>
public sealed class Transform
{
    private readonly List<Transform> children = [];
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Matrix4x4 localToWorld = Matrix4x4.Identity;
    private Quaternion rotation = Quaternion.Identity;
    private bool stale = true;

    internal Transform(SceneObject owner) => Object = owner;

    /// <summary>
    /// Raised when the world pose may have changed, and then perhaps not again before somebody has read the pose.
    /// Take note of it and read later.
    /// </summary>
    internal event Action? Moved;

    /// <summary>After the object has got another parent; tells whether the world pose was kept.</summary>
    internal event Action<bool>? Reparented;

    public SceneObject Object { get; }

    public Transform? Parent { get; private set; }

    /// <summary>In sibling order. Destroyed children stay until the end of the frame.</summary>
    public IReadOnlyList<Transform> Children => children;

    /// <summary>Grows whenever the world pose may have changed, so that others can keep what they derived from it.</summary>
    public int Version { get; private set; }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            localPosition = value;
            Invalidate();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = value;
            Invalidate();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            Invalidate();
        }
    }

    /// <summary>In the world, as is <see cref="Rotation"/>.</summary>
    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return rotation;
        }
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    /// <summary>The scale along the object's own axes, all parents included.</summary>
    public Vector3 LossyScale
    {
        get
        {
            var matrix = LocalToWorld;
            return new Vector3(
                new Vector3(matrix.M11, matrix.M12, matrix.M13).Length(),
                new Vector3(matrix.M21, matrix.M22, matrix.M23).Length(),
                new Vector3(matrix.M31, matrix.M32, matrix.M33).Length());
        }
    }

    public Matrix4x4 LocalToWorld
    {
        get
        {
            Refresh();
            return localToWorld;
        }
    }

    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var inverse) ? inverse : Matrix4x4.Identity;

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? Object.Scene.IndexOfRoot(Object);
        set
        {
            if (Parent is null)
            {
                Object.Scene.MoveRoot(Object, value);
                return;
            }

            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Parent.ChildrenVersion++;
        }
    }

    /// <summary>Grows whenever children come, go or change places; layouts follow it.</summary>
    public int ChildrenVersion { get; private set; }

    public void SetPose(Vector3 position, Quaternion worldRotation)
    {
        Rotation = worldRotation;
        Position = position;
    }

    public void SetLocalPose(Vector3 position, Quaternion rotationBelowParent)
    {
        localRotation = rotationBelowParent;
        LocalPosition = position;
    }

    /// <summary>Null makes it a root of its scene. The active state follows the new parent at once.</summary>
    public void SetParent(Transform? parent, bool keepWorldPose = true)
    {
        if (parent == Parent)
            return;

        if (parent is not null && parent.IsBelow(this))
            throw new ArgumentException($"'{Object.Name}' can't be put below itself.", nameof(parent));

        var (position, worldRotation, scale) = (Position, Rotation, LossyScale);
        Leave();
        Join(parent);
        Invalidate();
        if (keepWorldPose)
        {
            SetPose(position, worldRotation);
            var outer = parent?.LossyScale ?? Vector3.One;
            LocalScale = new Vector3(Ratio(scale.X, outer.X), Ratio(scale.Y, outer.Y), Ratio(scale.Z, outer.Z));
        }

        Reparented?.Invoke(keepWorldPose);
        Object.RefreshActive();
    }

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    public Vector3 TransformDirection(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 InverseTransformPoint(Vector3 world) => Vector3.Transform(world, WorldToLocal);

    public Vector3 InverseTransformDirection(Vector3 world) => Vector3.Transform(world, Quaternion.Inverse(Rotation));

    /// <summary>A descendant by exact names from the direct child on, as in "UpgradeableParts/MotionOffsetPivot".</summary>
    public Transform? Find(string path)
    {
        var at = this;
        foreach (var range in path.AsSpan().Split('/'))
        {
            at = at.Child(path.AsSpan()[range]);
            if (at is null)
                return null;
        }

        return at;
    }

    /// <summary>The first descendant with this name, depth first.</summary>
    public Transform? FindDeep(string name)
    {
        foreach (var child in children)
        {
            if (child.Object.IsDestroyed)
                continue;

            if (child.Object.Name == name)
                return child;

            if (child.FindDeep(name) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>Also true for the other itself.</summary>
    public bool IsBelow(Transform other)
    {
        for (var at = this; at is not null; at = at.Parent)
        {
            if (at == other)
                return true;
        }

        return false;
    }

    /// <summary>Takes it out of the tree.</summary>
    internal void Leave()
    {
        if (Parent is null)
        {
            Object.Scene.RemoveRoot(Object);
            return;
        }

        Parent.children.Remove(this);
        Parent.ChildrenVersion++;
        Parent = null;
    }

    private void Join(Transform? parent)
    {
        Parent = parent;
        if (parent is null)
        {
            Object.Scene.AddRoot(Object);
            return;
        }

        parent.children.Add(this);
        parent.ChildrenVersion++;
        if (Object.Scene != parent.Object.Scene)
            Object.MoveTo(parent.Object.Scene);
    }

    private static float Ratio(float value, float outer) => outer == 0 ? 0 : value / outer;

    private Transform? Child(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
        {
            if (!child.Object.IsDestroyed && name.SequenceEqual(child.Object.Name))
                return child;
        }

        return null;
    }

    private void Invalidate()
    {
        Version++;
        Moved?.Invoke();
        if (stale)
            return;

        stale = true;
        foreach (var child in children)
            child.Invalidate();
    }

    private void Refresh()
    {
        if (!stale)
            return;

        var matrix = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
        matrix.Translation = localPosition;
        localToWorld = Parent is null ? matrix : matrix * Parent.LocalToWorld;
        rotation = Parent is null ? localRotation : Quaternion.Normalize(Parent.Rotation * localRotation);
        stale = false;
    }
}
