using System.Text.Json.Serialization;
using Engine.Content;
using Engine.Physics;
using Game.World.LandShape;
using Game.World.Things;

namespace Environment.Props;

public enum BushKind
{
    Berry,
    Snow,
    Dry,
    Autumn,

    /// <summary>A bale of it.</summary>
    Hay,
    Snowman,

    /// <summary>Leaves that somebody has raked together.</summary>
    LeafHeap,
}

/// <summary>A soft bush, or what is as soft as one, that hides something and lets everybody through.</summary>
public sealed record Bush : CourseThing
{
    public BushKind Kind { get; init; }

    [From(0.05, to: 20)]
    public float Scale { get; init; } = 1;

    /// <summary>It flies apart at the first touch, and lies there again in the next run.</summary>
    public bool BurstsApart { get; init; }

    /// <summary>Left out, this and the next two are as for all bushes.</summary>
    public bool? OneShotPerRun { get; init; }

    /// <summary>Slower ones pass unnoticed.</summary>
    [From(0)]
    public float? MinSpeedKmh { get; init; }

    /// <summary>It doesn't swing again so soon.</summary>
    [From(0)]
    public float? RetriggerCooldownSeconds { get; init; }

    [JsonIgnore]
    private string Model => Kind == BushKind.LeafHeap ? "plants/LeafHeap" : $"plants/{Kind}Bush";

    public override void Prepare(ContentStore content) => Hold(content.Load<Model>(Model)).Find("Trigger")!.Collision!.PrepareHull();

    public override void Build(SceneObject target, CourseLand land)
    {
        target.World.Get<ContentStore>().Load<Model>(Model).AddTo(target);
        target.Transform.LocalScale = new Vector3(Scale);
        var trigger = target.GetInChildren<MeshCollider>(includeInactive: true)!;
        trigger.IsTrigger = true;
        trigger.Object.Add(new WhirlixBushPassThroughVfx(target.Transform.Find("Crown")!, this));
        PropEffects.Of(target.World);
    }
}
