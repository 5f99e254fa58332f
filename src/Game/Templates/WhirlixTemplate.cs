using Engine.Content;
using Engine.Physics;
using Game.AssetLoading;
using Kestrun.Whirlix;

namespace Game.Templates;

/// <summary>A whirlix without the parts that its upgrades add: shell, body and controller.</summary>
[GameAsset("SpinnerCollection-Spinners", "Spinner_Base")]
public sealed class WhirlixTemplate : Template
{
    private const string Shell = "whirlix/Spinner_Base";

    public override IReadOnlyCollection<ContentKey> Content { get; } = [ContentKey.Of<Model>(Shell)];

    public override void Build(SceneObject root)
    {
        foreach (var node in root.World.Get<ContentStore>().Load<Model>(Shell).Root.Children)
            node.Instantiate(root.Transform);

        root.Add(new RigidBody { Mass = 5 });
        root.Add<WhirlixController>();
#if DEBUG
        root.Add<DevBoostKey>();
#endif
    }
}
