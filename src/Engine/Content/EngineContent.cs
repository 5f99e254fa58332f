using Engine.Audio;
using Engine.Graphics;

namespace Engine.Content;

/// <summary>The kinds of content that the engine itself knows how to read.</summary>
public static class EngineContent
{
    public static ContentStore AddEngineTypes(this ContentStore content)
    {
        content.AddType("models", ".glb", file => GltfReader.Read(file, name => FindMaterial(content, name, file)));
        content.AddType("materials", ".json", file => MaterialFile.Read(file, content));
        content.AddType("textures", ".png", TextureFile.Read);
        content.AddType("sounds", ".ogg", static file => new AudioClip(Path.GetFileNameWithoutExtension(file.Name), file.Open));
        return content;
    }

    private static Material FindMaterial(ContentStore content, string name, ContentFile model)
    {
        if (content.Has<Material>(name))
            return content.Load<Material>(name);

        Log.Warning($"'{model.Name}' uses a material '{name}' that doesn't exist; a plain one takes its place.");
        return Plain;
    }

    private static readonly Material Plain = new("standard", "plain");
}
