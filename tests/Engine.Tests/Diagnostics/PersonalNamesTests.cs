/*
 * Checks that the searcher built from a list of names hides them within paths and leaves them
 * alone in running text.
 */
namespace Engine.Tests.Diagnostics;

public sealed class PersonalNamesTests
{
    /// <summary>
    /// With both anna and anna.smith given, the longer name must go whole: '/home/~/Whirlix', not
    /// '/home/~.smith/Whirlix'.
    /// </summary>
    [Theory]
    [InlineData("anna", "'/home/anna/Whirlix' is gone, said Anna.", "'/home/~/Whirlix' is gone, said Anna.")]
    [InlineData("anna anna.smith", "'/home/anna.smith/Whirlix' belongs to /anna.", "'/home/~/Whirlix' belongs to /~.")]
    [InlineData("", "'/home//anna/' is gone.", "'/home//anna/' is gone.")]
    public void Names_are_hidden_in_paths_and_where_nobody_has_one_nothing_is(string names, string text, string expected) =>
        Assert.Equal(expected, PersonalNames.SearchFor(names.Split(' ')).Replace(text, "~"));
}
