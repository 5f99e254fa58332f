using Engine.Content;

namespace Utilities.Quality;

/// <summary>What is left out, or done more simply, in the lower bands of quality.</summary>
[SettingsFile("GameSettings/QualityBandSettings")]
public sealed record QualityBandSettingsSO
{
    /// <summary>What the whirlix throws up, and the marks that it leaves.</summary>
    public bool SpinnerSurfaceFxEnabledOnLowBand { get; init; }

    /// <summary>What drifts through the air of a level.</summary>
    public bool EnvironmentAmbientFxEnabledOnLowBand { get; init; }

    /// <summary>How near coins and diamonds are that turn and glint. Others stand still.</summary>
    public QualityBandFloat3 PickupAnimatorMaxDistanceMeters { get; init; } = new(50, 80, 150);

    /// <summary>
    /// Plants get the cheap materials that are named in <c>TreeFoliageLowMaterialCatalog</c>. As the next one, it counts on all tiers below
    /// <see cref="QualityLevel.MidHigh"/>.
    /// </summary>
    public bool UseAuthoredLowFoliageMaterialsOnLowBand { get; init; } = true;

    /// <summary>Leaves that are cut out of a picture become solid and unlit, unless a cheap material is named for them.</summary>
    public bool DisableTreeFoliageAlphaClipOnLowBand { get; init; } = true;

    public bool SpinnerSurfaceFxEnabledFor(QualityBand band) => band != QualityBand.Low || SpinnerSurfaceFxEnabledOnLowBand;

    public bool EnvironmentAmbientFxEnabledFor(QualityBand band) => band != QualityBand.Low || EnvironmentAmbientFxEnabledOnLowBand;
}
