using Engine.Physics;
using Scriptables;

namespace Kestrun.Whirlix;

public enum ColliderSet
{
    /// <summary>For a broken whirlix, whose pieces collide instead.</summary>
    None,

    /// <summary>To run on.</summary>
    Gameplay,

    /// <summary>To fly and land on.</summary>
    Landing,

    /// <summary>To tip over and lie on.</summary>
    Terminal,
}

/// <summary>The collider sets of the whirlix. One of them touches the world at a time.</summary>
public sealed class ColliderRig(GameSetttingsSO game)
{
    public const string GameplayRoot = "GameplayColliders";

    /// <summary>Leaves it to the ground alone how much a run is braked.</summary>
    private static readonly PhysicsMaterial Material = new()
    {
        DynamicFriction = 1,
        FrictionCombine = CombineMode.Multiply,
    };

    private readonly List<Collider> gameplay = [];
    private readonly List<Collider> landing = [];
    private readonly List<Collider> terminal = [];

    /// <summary>With the simple collider the whirlix also flies and lands on what it runs on.</summary>
    public bool HasLandingSet => landing.Count > 0 && !game.EnableSimpleSpinnerCollider;

    /// <summary>Looks at the model again, after it was dressed with other parts.</summary>
    public void Collect(Transform whirlix)
    {
        Collect(whirlix.Find(GameplayRoot), gameplay);
        Collect(whirlix.Find("LandingColliders"), landing);
        Collect(whirlix.Find("TerminalColliders"), terminal);
    }

    /// <param name="offset">How near something must be to touch what the whirlix runs on.</param>
    public void SetContactOffset(float offset)
    {
        foreach (var collider in gameplay)
            collider.ContactOffset = offset;
    }

    public void Use(ColliderSet set)
    {
        Switch(gameplay, set == ColliderSet.Gameplay);
        Switch(landing, set == ColliderSet.Landing);
        Switch(terminal, set == ColliderSet.Terminal);
    }

    /// <param name="layers">A mask of what doesn't stop the whirlix for now.</param>
    public void PassThrough(int layers)
    {
        PassThrough(gameplay, layers);
        PassThrough(landing, layers);
        PassThrough(terminal, layers);
    }

    private static void Collect(Transform? root, List<Collider> colliders)
    {
        colliders.Clear();
        root?.Object.CollectInChildren(colliders, includeInactive: true);
        colliders.RemoveAll(static collider => collider.IsTrigger);
        foreach (var collider in colliders)
            collider.Material = Material;
    }

    private static void Switch(List<Collider> colliders, bool on)
    {
        foreach (var collider in colliders)
            collider.Enabled = on;
    }

    private static void PassThrough(List<Collider> colliders, int layers)
    {
        foreach (var collider in colliders)
            collider.ExcludeLayers = layers;
    }
}
