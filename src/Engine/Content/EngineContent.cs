/*
 * Tells a ContentStore where models, materials, textures and sounds lie and how each is decoded.
 * Nothing is read at registration; the store calls a decoder when a key is first loaded. Decoding
 * a model loads its materials through the same store, so models share them. Whatever will be drawn
 * also goes to the upload queue, if one is given.
 */
using Engine.Audio;
using Engine.Graphics;

namespace Engine.Content;

/// <summary>The kinds of content that the engine itself knows how to read.</summary>
public static class EngineContent
{
    private static readonly Material Plain = new(Material.StandardShader, "plain");

    /// <param name="uploads">Gets what was loaded and will be drawn.</param>
    public static ContentStore AddEngineTypes(this ContentStore content, UploadQueue? uploads = null)
    {
        content.AddType("models", ".glb", file => ReadModel(content, file, uploads));
        content.AddType("materials", ".json", file => ReadMaterial(content, file, uploads));
        content.AddType("textures", ".png", file => ReadTexture(file, uploads));
        // The clip gets the means to open its file, not its bytes. Release passes over sounds
        // because they stay.
        content.AddType(
            "sounds",
            ".ogg",
            static file => new AudioClip(Path.GetFileNameWithoutExtension(file.Name), file.Open) { FileName = file.Name },
            stays: true);
        return content;
    }

    private static Model ReadModel(ContentStore content, ContentFile file, UploadQueue? uploads)
    {
        var model = GltfReader.Read(file, name => FindMaterial(content, name, file));
        // Several nodes may show one mesh, which is queued once; nodes without a mesh drop out.
        foreach (var mesh in model.Nodes.Select(node => node.Mesh).OfType<Mesh>().Distinct())
            uploads?.Add(mesh);

        return model;
    }

    private static Material ReadMaterial(ContentStore content, ContentFile file, UploadQueue? uploads)
    {
        var material = MaterialFile.Read(file, content);
        uploads?.Add(material);
        return material;
    }

    private static Texture2D ReadTexture(ContentFile file, UploadQueue? uploads)
    {
        var texture = TextureFile.Read(file);
        uploads?.Add(texture);
        return texture;
    }

    private static Material FindMaterial(ContentStore content, string name, ContentFile model)
    {
        // The name "bark" needs "materials/bark.json". Only a missing file leads to the plain
        // material; a damaged one throws, and the model fails with it.
        if (content.Has<Material>(name))
            return content.Load<Material>(name);

        Log.Warning($"'{model.Name}' uses a material '{name}' that doesn't exist; a plain one takes its place.");
        return Plain;
    }
}
