using Engine.Content;
using Engine.Graphics;
using Engine.Platform;
using Engine.Preferences;
using Utilities.Quality;

namespace Utilities;

/// <summary>
/// Decides how much a picture may cost: by the machine at first, then as the player likes it. A change reaches everything
/// that is drawn from the next frame on.
/// </summary>
public sealed class QualityController
{
    private const string ChoiceKey = "QC_USER_TIER_OVERRIDE_V1";

    /// <summary>What testers compare, on any machine.</summary>
    private static readonly QualityLevel[] QaTiers = [QualityLevel.Low, QualityLevel.Medium, QualityLevel.High];

    private readonly QualityPresetsSO presets;
    private readonly QualityDeviceTierSettingsSO tiers;
    private readonly PreferenceStore preferences;
    private readonly RenderScene scene;
    private readonly Screen screen;

    /// <summary>What the present tier means by its file.</summary>
    private QualityPreset used = new();

    private bool isForQa;

    /// <param name="forced">Instead of what the machine could do and of what the player chose.</param>
    public QualityController(GameWorld world, QualityLevel? forced = null)
    {
        var settings = world.Get<SettingsStore>();
        (presets, tiers) = (settings.Get<QualityPresetsSO>(), settings.Get<QualityDeviceTierSettingsSO>());
        preferences = world.Get<PreferenceStore>();
        scene = RenderScene.Of(world);
        screen = world.Get<Screen>();
        screen.Changed += FitPicture;

        Machine = forced is { } tier
            ? new QualityDeviceTierEvaluationResult(tier, 0, $"{tier} by request")
            : TierCache.Evaluate(world, tiers);
        BaseTier = Machine.BaseTier;
        Use(forced ?? Chosen ?? BaseTier);
        settings.Changed += FollowPresets;
    }

    /// <summary>Also raised when somebody chooses the tier that there is.</summary>
    public event Action<QualityLevel>? TierChanged;

    /// <summary>What is known of this machine.</summary>
    public QualityDeviceTierEvaluationResult Machine { get; }

    /// <summary>What suits this machine, or what testers say instead.</summary>
    public QualityLevel BaseTier { get; private set; }

    /// <summary>Three for the player to choose from.</summary>
    public IReadOnlyList<QualityLevel> AllowedTiers => isForQa ? QaTiers : tiers.AllowedTiers[BaseTier];

    public QualityLevel CurrentTier { get; private set; }

    /// <summary>Made anew whenever a tier is chosen, so whoever changes something in it for a while can't spoil the next one.</summary>
    public QualityPreset Preset { get; private set; } = new();

    /// <summary>What the player once chose. On another machine, or with another graphics card, it says nothing about this one.</summary>
    private QualityLevel? Chosen =>
        (QualityLevel)preferences.GetInt(ChoiceKey, -1) is var tier && AllowedTiers.Contains(tier) ? tier : null;

    public QualityBand GetCurrentAllowedBand() => QualityTierWindows.BandFor(CurrentTier, AllowedTiers);

    /// <summary>Takes the tier, or the nearest that this machine offers.</summary>
    /// <param name="persist">Also for the next start, as players expect; test tools try one for a while.</param>
    public void SetUserTierOverride(QualityLevel tier, bool persist = true)
    {
        tier = NearestAllowed(tier);
        if (persist)
            preferences.SetInt(ChoiceKey, (int)tier);

        Use(tier);
    }

    /// <summary>Back to what suits the machine, as if nobody had ever chosen.</summary>
    public void ClearUserTierOverride()
    {
        preferences.Delete(ChoiceKey);
        (BaseTier, isForQa) = (Machine.BaseTier, false);
        Use(BaseTier);
    }

    /// <summary>As if the machine were better, or worse, until the next start.</summary>
    /// <param name="keepUserOverrideIfValid">What the player once chose stays, if such a machine offers it.</param>
    public void SetBaseTierManually(QualityLevel tier, bool keepUserOverrideIfValid = true)
    {
        (BaseTier, isForQa) = (tier, false);
        Use(keepUserOverrideIfValid && Chosen is { } chosen ? chosen : BaseTier);
    }

    /// <summary>As if the machine were one of the best, and offered the cheapest, the middle and the best tier, until the next start.</summary>
    public void ApplyEditorQaAllowedWindow()
    {
        (BaseTier, isForQa) = (QualityLevel.High, true);
        Use(AllowedTiers.Contains(CurrentTier) ? CurrentTier : BaseTier);
    }

    /// <summary>Of two that are equally near, the cheaper one.</summary>
    private QualityLevel NearestAllowed(QualityLevel wanted) => AllowedTiers.MinBy(tier => Math.Abs((int)tier - (int)wanted));

    private void Use(QualityLevel tier)
    {
        (CurrentTier, used) = (tier, PresetOf(tier));
        Preset = used with { Pipeline = used.Pipeline with { Grass = used.Pipeline.Grass with { CastsShadows = GrassCastsShadows } } };
        scene.Pipeline = Preset.Pipeline;
        scene.Recording = $"{tier}";
        FitPicture();
        TierChanged?.Invoke(tier);
    }

    /// <summary>Not on weak machines, whatever their players choose, nor where somebody has chosen the cheapest tier of his.</summary>
    private bool GrassCastsShadows =>
        used.Pipeline.Grass.CastsShadows && BaseTier > QualityLevel.LowMid && GetCurrentAllowedBand() != QualityBand.Low;

    private QualityPreset PresetOf(QualityLevel tier)
    {
        var preset = presets.Tiers.GetValueOrDefault(tier) ?? new QualityPreset();
        return presets.ApplyPipelineAtStartup
            ? preset
            : preset with { Megapixels = QualityPreset.Usual.Megapixels, Pipeline = QualityPreset.Usual.Pipeline };
    }

    /// <summary>A changed preset counts as another tier does. As long as it says the same, what somebody tries for a while stays.</summary>
    private void FollowPresets()
    {
        if (PresetOf(CurrentTier) != used)
            Use(CurrentTier);
    }

    /// <summary>Those who tune draw with a copy of the preset's settings, and that has to follow the window too.</summary>
    private void FitPicture() =>
        scene.Pipeline.RenderScale = Preset.Pipeline.RenderScale =
            Math.Clamp(MathF.Sqrt(Preset.Megapixels * 1e6f / (screen.Width * screen.Height)), 0.4f, 1);
}
