using Engine.Platform;

namespace Kestrun.Whirlix;

/// <summary>The whirlix of the world, for all that follow it without knowing who put it there.</summary>
public sealed class CurrentWhirlix
{
    static CurrentWhirlix() => StaticState.OnReset(static () => Instance.Controller = null);

    public static CurrentWhirlix Instance { get; } = new();

    /// <summary>Null before the first whirlix stands on its launcher, and again once it is gone.</summary>
    public WhirlixController? Controller { get => field.OrNull(); internal set; }
}
