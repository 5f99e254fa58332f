/*
 * Loads the game's real content through the engine's own loaders, so that a broken or incomplete
 * file fails here and not in play. Materials and models go through LoadAll, which throws at the
 * first file that can't be read; the language files are compared by their terms alone.
 */
using Engine.Content;
using Engine.Graphics;

namespace Engine.Tests.Content;

/// <summary>The files that the game ships with.</summary>
public sealed class ShippedContentTests
{
    private readonly ContentStore content = new ContentStore(new ContentIndex(ContentIndex.FindFolder())).AddEngineTypes();

    [Fact]
    public void Every_material_can_be_read() => Assert.NotEmpty(LoadAll<Material>());

    [Fact]
    public void Every_model_can_be_read_and_has_all_its_materials()
    {
        // A material named plain below a model counts as a sign that its proper one is missing.
        foreach (var model in LoadAll<Model>())
            Assert.DoesNotContain("plain", MaterialsBelow(model.Root).Select(material => material.Name));
    }

    [Fact]
    public void Every_language_has_the_same_terms()
    {
        var languages = content.Index.Files.Where(file => file.Name.StartsWith("text/")).ToDictionary(file => file.Name, TermsOf);

        // English is the measure: a term that is missing or extra in another language fails under
        // that file's name.
        Assert.All(languages, language => Assert.Equal(languages["text/en.json"], language.Value));
    }

    /// <summary>
    /// Joins category and word, such as menu/quit, and sorts them, so the order within a file
    /// doesn't matter.
    /// </summary>
    private static string[] TermsOf(ContentFile file) =>
        [.. ContentJson.Read<Dictionary<string, Dictionary<string, string>>>(file)
            .SelectMany(category => category.Value.Keys, (category, word) => $"{category.Key}/{word}").Order(StringComparer.Ordinal)];

    private List<T> LoadAll<T>() where T : class => [.. content.Keys<T>().Select(content.Load<T>)];

    private static IEnumerable<Material> MaterialsBelow(ModelNode node) => node.Materials.Concat(node.Children.SelectMany(MaterialsBelow));
}
