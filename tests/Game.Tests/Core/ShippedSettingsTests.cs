/*
 * Lets the store load the settings of two assemblies from the content folder; the test passes when
 * nothing throws.
 */
using BrenvicV3;
using Engine.Content;

namespace Game.Tests.Core;

public sealed class ShippedSettingsTests
{
    [Fact]
    public void Every_settings_file_can_be_read() =>
        new SettingsStore(new ContentIndex(ContentIndex.FindFolder())).LoadAll(typeof(WhirlixGame).Assembly, typeof(SDKConfiguration).Assembly);
}
