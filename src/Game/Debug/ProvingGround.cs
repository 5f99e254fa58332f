using Engine.Content;
using Engine.Physics;
using Game.Flow;
using Game.World;
using Scriptables;

namespace Game.Debug;

/// <summary>
/// The real game on a short course with a ramp, crates and every kind of ground, to try out how things drive, look and
/// sound: <c>./play --scene proving-ground</c>.
/// </summary>
public static class ProvingGround
{
    public const string SceneName = "proving-ground";

    public static void Register(SceneManager scenes) => scenes.Register(SceneName, static (root, _, _) =>
    {
        root.World.Get<SettingsStore>().Get<GameSetttingsSO>().IsLevelTestLoopForced = true;
        BootScenes.BuildPreInit(root);
        new SceneObject("Crates", root.World.Scenes.Persistent).Add<CrateStacker>();
        return Task.CompletedTask;
    });

    /// <summary>Stacks loose crates on the road as soon as there is one.</summary>
    private sealed class CrateStacker : Component
    {
        private const float Size = 0.8f;
        private const float Mass = 0.6f;

        /// <summary>Along the road, across it, and how many lie below.</summary>
        private static readonly (float Z, float U, int Level)[] Places =
            [(62, -0.45f, 0), (62, 0.45f, 0), (62, 0, 1), (80, -1.4f, 0), (80, 1.4f, 0), (100, 0, 0), (100, 0, 1), (100, 0, 2)];

        protected override void OnEnabled() => GameEvents.IdleWorldBuilt += Stack;

        protected override void OnDisabled() => GameEvents.IdleWorldBuilt -= Stack;

        private void Stack()
        {
            // Those of the last world lie where they were pushed.
            foreach (var old in Transform.Children)
                old.Object.Destroy();

            var crate = World.Get<ContentStore>().Load<Model>("props/Crate").Find("Shell")!;
            var ground = World.FindFirst<LevelCourse>()!.Ground;
            foreach (var (z, u, level) in Places)
            {
                var (position, rotation) = ground.PoseAt(z, u);
                World.Build("Crate", Transform, stacked =>
                {
                    stacked.Layer = Layers.Obstacle;
                    stacked.Transform.SetPose(position + new Vector3(0, Size * level, 0), rotation);
                    crate.Instantiate(stacked.Transform);
                    stacked.Add(new RigidBody { Mass = Mass });
                    stacked.Add(new BoxCollider { Size = new Vector3(Size), Center = new Vector3(0, Size / 2, 0) });
                });
            }
        }
    }
}
