/*
 * Checks layer numbers by name, with -1 for an unknown one, and masks.
 */
using Game.Core;

namespace Game.Tests.Core;

public class LayersTests
{
    [Fact]
    public void Layers_are_found_by_name_and_keep_the_numbers_of_the_settings_files()
    {
        Assert.Equal(14, Layers.Find("Ramp"));
        Assert.Equal(8, Layers.Find("Environment"));
        Assert.Equal(-1, Layers.Find("Unknown"));
        // Bits 0, 8, 14 and 20: 0x1 + 0x100 + 0x4000 + 0x100000.
        Assert.Equal(0x104101, LayerMask.Of(0, 8, 14, 20));
    }
}
