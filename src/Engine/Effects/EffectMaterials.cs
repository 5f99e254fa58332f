using Engine.Graphics;

namespace Engine.Effects;

/// <summary>Materials for particles and trails. Their colours come from the system or the trail.</summary>
public static class EffectMaterials
{
    /// <summary>One of each kind, for whoever makes their shaders ready before the first dust flies.</summary>
    public static IEnumerable<Material> Kinds => [SoftDots(), Dust(), Solid(), Flat(), Glow(), Flash(), Ribbon(), Stain()];

    /// <summary>Round and soft at the edge: smoke, drops.</summary>
    public static Material SoftDots()
    {
        var material = new Material("particle", "Soft dots") { CastsShadows = false }.MakeTransparent();
        material.SetKeyword("ROUND", true);
        return material;
    }

    /// <summary>The same in the light of the day, like the ground from which it rises.</summary>
    public static Material Dust()
    {
        var material = SoftDots();
        material.SetKeyword("DUST", true);
        return material;
    }

    /// <summary>Solid and lit by the sun: clippings, crumbs, splinters.</summary>
    public static Material Solid()
    {
        var material = new Material("particle", "Solid particles") { Cull = CullMode.None, CastsShadows = false };
        material.SetKeyword("LIT", true);
        return material;
    }

    /// <summary>Solid and as bright on every side: what must not look dark against the sun.</summary>
    public static Material Flat() => new("particle", "Flat particles") { Cull = CullMode.None, CastsShadows = false };

    /// <summary>Round and brighter than what is behind: sparks, sparkles, flames.</summary>
    public static Material Glow()
    {
        var material = new Material("particle", "Glow") { CastsShadows = false }.MakeTransparent(BlendMode.Additive);
        material.SetKeyword("ROUND", true);
        return material;
    }

    /// <summary>A jagged star, white with a coloured edge, so that it also shows against snow and a bright sky.</summary>
    public static Material Flash()
    {
        var material = new Material("particle", "Flash") { CastsShadows = false }.MakeTransparent();
        material.SetKeyword("FLASH", true);
        return material;
    }

    /// <summary>Flat colour with soft sides, such as arcs of light.</summary>
    public static Material Ribbon() => new Material("ribbon", "Ribbon") { Cull = CullMode.None, CastsShadows = false }.MakeTransparent();

    /// <summary>A mark on the ground: its colour is a factor on that of the ground, which stays in its light and its shadows.</summary>
    public static Material Stain()
    {
        var material = new Material("ribbon", "Stain") { Cull = CullMode.None, CastsShadows = false }.MakeTransparent(BlendMode.Multiply);
        material.SetKeyword("STAIN", true);
        return material;
    }
}
