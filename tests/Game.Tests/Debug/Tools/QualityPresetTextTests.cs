/*
 * Writes a tuned preset as JSON, pastes it into a presets file in a temporary folder and reads
 * that back, which holds the writer and the reader to one format.
 */
using Engine.Content;
using Engine.Graphics;
using Game.Debug.Tools;
using Utilities;

namespace Game.Tests.Debug.Tools;

public sealed class QualityPresetTextTests
{
    [Fact]
    public void What_was_tuned_can_be_pasted_into_the_presets()
    {
        var tuned = new QualityPreset
        {
            Megapixels = 1.25f,
            Pipeline = new PipelineSettings { Msaa = 1, ShadowDistance = 37, Grass = new GrassDetail { BladeWidth = 0.07f } },
        };
        var folder = Directory.CreateTempSubdirectory();
        var file = Path.Combine(folder.FullName, "Presets.json");
        // The written text has to be a whole member of "tiers", key and value, because nothing but
        // braces is put around it.
        File.WriteAllText(file, $$"""{ "tiers": { {{QualityPresetText.Write(QualityLevel.Medium, tuned)}} } }""");

        var read = ContentJson.Read<QualityPresetsSO>(new ContentFile("Presets.json", file));

        Assert.Equal(tuned, read.Tiers[QualityLevel.Medium]);
        Assert.DoesNotContain("lodBias", File.ReadAllText(file));
        folder.Delete(recursive: true);
    }
}
