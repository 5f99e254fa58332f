/*
 * Checks which energy rules apply for a key sent by the server. Check stores the key in a fake
 * remote source, asks a resolver built over a catalogue and plain settings, and compares maximum,
 * regeneration time and first activated level at once.
 */
using Game.Tests.Levels;
using SpinnerEnergySystem.Configs;
using SpinnerEnergySystem.EnergyAb;

namespace Game.Tests.Energy;

public sealed class EnergyVariantTests
{
    private static readonly VariantEnergySettings Few = new("FEW", MaxSegments: 10, RegenDurationInMinutes: 5, ActivationLevelId: 4);
    private static readonly VariantEnergySettings Free = new("FREE", ActivationLevelId: -1);
    /// <summary>
    /// It has no key and so serves "unknown" and "". The 15 minutes expected there come from the
    /// record's own default, since the settings say 7.
    /// </summary>
    private static readonly VariantEnergySettings Standard = new(MaxSegments: 25);

    [Theory]
    [InlineData("FEW", 10, 5, 4)]
    [InlineData("FREE", 30, 15, null)]
    [InlineData("unknown", 25, 15, 2)]
    [InlineData("", 25, 15, 2)]
    public void The_server_chooses_among_the_variants(string chosen, int most, int minutes, int? firstLevel) =>
        Check(chosen, [Few, Free, Standard], most, minutes, firstLevel);

    [Fact]
    public void Without_a_fitting_variant_the_settings_hold() => Check("unknown", [Few], most: 12, minutes: 7, firstLevel: 2);

    private static void Check(string chosen, VariantEnergySettings[] variants, int most, int minutes, int? firstLevel)
    {
        var remote = new RemoteTexts();
        var settings = new SpinnerEnergySystemConfig { MaxSegments = 12, RegenDurationInMinutes = 7 };
        var rules = new EnergyAbVariantResolver(remote, new EnergyAbCatalogSO { Variants = variants }, settings);
        remote["energyAb"] = chosen;

        // Levels 0 to 9 are tried in order. Where none is reached, as with -1, firstLevel is null.
        var levels = Enumerable.Range(0, 10).Where(rules.IsActivationLevelReached).ToList();
        Assert.Equal(
            (most, TimeSpan.FromMinutes(minutes), firstLevel), (rules.MaxSegments, rules.RegenDuration, levels is [var first, ..] ? first : null));
    }
}
