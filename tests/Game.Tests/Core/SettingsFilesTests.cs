/*
 * Loads all settings files with the record types of two assemblies, and passes if nothing throws.
 */
using BrenvicV3;
using Engine.Content;

namespace Game.Tests.Core;

public sealed class SettingsFilesTests
{
    [Fact]
    public void Every_settings_file_is_read_by_a_record_that_knows_all_its_fields() =>
        new SettingsStore(new ContentIndex(ContentIndex.FindFolder())).LoadAll(typeof(WhirlixGame).Assembly, typeof(SDKConfiguration).Assembly);
}
