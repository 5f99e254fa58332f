using Engine.Content;
using Engine.Physics;
using Kestrun.Whirlix;

namespace Game.Templates;

/// <summary>A whirlix without the parts that its upgrades add: shell, body and controller.</summary>
public static class WhirlixTemplate
{
    /// <summary>The object stays inactive, so that whoever spawns it can place and dress it first.</summary>
    public static SceneObject Build(Scene scene, Model shell, WhirlixServices services, WhirlixHandlingSO? handling = null)
    {
        var whirlix = shell.Instantiate(scene, active: false);
        whirlix.Add(new RigidBody { Mass = 5 });
        whirlix.Add(new WhirlixController { Services = services, Handling = handling });
        return whirlix;
    }
}
