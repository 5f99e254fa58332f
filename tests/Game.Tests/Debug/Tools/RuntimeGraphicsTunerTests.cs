/*
 * Runs the tuner overlay through the allowed quality tiers and checks that opening it alters no
 * setting, and that a tuned value stays out of the preset.
 */
using Engine.Graphics;
using Game.Debug.Overlays;
using Game.Debug.Tools;
using Utilities;

namespace Game.Tests.Debug.Tools;

public sealed class RuntimeGraphicsTunerTests
{
    [Fact]
    public void It_changes_nothing_by_itself_and_the_next_tier_forgets_what_was_tuned()
    {
        using var game = new TestScreens();
        var (quality, scene) = (game.World.Get<QualityController>(), RenderScene.Of(game.World));
        game.Do(() => DebugOverlay.Toggle<RuntimeGraphicsTuner>(game.World));
        foreach (var tier in quality.AllowedTiers)
        {
            quality.SetUserTierOverride(tier);
            // The copy keeps the tier's values for comparison when the scene's own settings change
            // below.
            var chosen = scene.Pipeline with { };
            game.RunFrames(3);
            Assert.Equal(chosen, scene.Pipeline);

            scene.Pipeline.ShadowDistance = 1234;
            Assert.Equal(chosen, quality.Preset.Pipeline);
        }

        // Choosing even the current tier again must discard the tuned 1234.
        quality.SetUserTierOverride(quality.CurrentTier);
        Assert.NotEqual(1234, scene.Pipeline.ShadowDistance);
    }
}
