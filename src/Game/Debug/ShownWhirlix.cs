using Engine.Content;

namespace Game.Debug;

/// <summary>A complete whirlix that is only there to be looked at.</summary>
internal static class ShownWhirlix
{
    private static readonly string[] Parts =
    [
        "Golden_Pin", "Blue_Hull", "Circus_Dome", "Studded_Ring", "Red_Lamps", "Double_Blade", "Ruby_Crown",
    ];

    public static void Build(Transform parent, ContentStore content)
    {
        foreach (var part in Parts)
            content.Load<Model>($"whirlix/Spinner_{part}").Instantiate(parent);
    }
}
