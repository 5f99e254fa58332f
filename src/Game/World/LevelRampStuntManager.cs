using Kestrun.Whirlix;

namespace Game.World;

/// <summary>Lets the whirlix do the tricks of this level while the level is there.</summary>
public sealed class LevelRampStuntManager(WhirlixRampStuntSO stunts) : Component, IFrameUpdate
{
    /// <summary>The whirlix may come later than the level, or be replaced.</summary>
    public void FrameUpdate() => Use(stunts);

    protected override void OnDisabled() => Use(null);

    private static void Use(WhirlixRampStuntSO? settings)
    {
        if (CurrentWhirlix.Instance.Controller is { } whirlix)
            whirlix.Stunt.LevelSettings = settings;
    }
}
