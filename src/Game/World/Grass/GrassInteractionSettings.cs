/*
 * Joins the mower's and the trampler's settings in one record, each starting from its own
 * defaults.
 */
using Engine.Content;
using TheOrvanel;

namespace Game.World.Grass;

/// <summary>How the whirlix mows and tramples.</summary>
[SettingsFile("WhirlixSettings/GrassInteraction")]
public sealed record GrassInteractionSettings
{
    public GrassCutterSettings Cutter { get; init; } = new();

    public GrassTramplerSettings Trampler { get; init; } = new();
}
