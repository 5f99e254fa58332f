namespace Engine.Graphics;

public enum ShadowCasting
{
    Off,
    On,

    /// <summary>Both sides of every triangle cast: for thin things without a back.</summary>
    TwoSided,

    /// <summary>
    /// The shadow is there, the thing itself is not drawn. Such a plain outline casts for what it lies beside also where the settings leave
    /// out all others, see <see cref="PipelineSettings.MainLightShadows"/>.
    /// </summary>
    ShadowsOnly,

    /// <summary>
    /// There it casts in the place of all outlines below the object that it hangs on. Elsewhere it does nothing, and it is never drawn itself.
    /// </summary>
    StandIn,
}

/// <summary>
/// Something on an object that can be seen while it is enabled. Subclasses tell their bounds and hand their
/// draws to whoever looks at them.
/// </summary>
public abstract class Renderer : Component
{
    private ShaderValues? overrides;

    /// <summary>One a sub-mesh; the last serves for all that follow. Shared with others unless copied.</summary>
    public List<Material> Materials { get; } = [];

    /// <summary>The first material.</summary>
    public Material? Material
    {
        get => Materials.Count > 0 ? Materials[0] : null;
        set
        {
            Materials.Clear();
            if (value is not null)
                Materials.Add(value);
        }
    }

    public ShadowCasting ShadowCasting { get; set; } = ShadowCasting.On;

    public bool ReceivesShadows { get; set; } = true;

    /// <summary>False for what only casts.</summary>
    public bool IsSeen => ShadowCasting is not (ShadowCasting.ShadowsOnly or ShadowCasting.StandIn);

    /// <summary>Values for this renderer alone, which win over those of its materials.</summary>
    public ShaderValues Overrides => overrides ??= new ShaderValues();

    /// <summary>A box in the world around all that is drawn.</summary>
    public abstract Bounds Bounds { get; }

    internal int SceneIndex { get; set; }

    /// <summary>The group that decides by distance whether this renderer is drawn, and its levels as bits.</summary>
    internal LodGroup? LodGroup { get; set; }

    internal uint LodLevels { get; set; }

    /// <summary>Null while there are none.</summary>
    protected internal ShaderValues? UsedOverrides => overrides is { IsEmpty: false } ? overrides : null;

    /// <summary>Called for every camera, and for the shadow map, that this renderer is in view of.</summary>
    protected internal abstract void Submit(DrawList draws);

    protected override void OnEnabled() => RenderScene.Of(World).Add(this);

    protected override void OnDisabled() => RenderScene.Of(World).Remove(this);
}
