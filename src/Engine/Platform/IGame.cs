using System.Text.Json.Nodes;

namespace Engine.Platform;

/// <summary>What a program hands to the <see cref="GameHost"/>.</summary>
public interface IGame
{
    /// <summary>Title of the window and name of the data folder.</summary>
    string Name { get; }

    /// <summary>Content file with the picture that the system shows for the program.</summary>
    string Icon { get; }

    /// <summary>
    /// Adds modules, start-up hooks and scenes; the first registered scene is loaded. Nothing exists yet but the
    /// host's own modules.
    /// </summary>
    void Install(GameHost host);

    /// <summary>Makes what draws. Not called when a world runs without a window.</summary>
    IFrameRenderer CreateRenderer(GameHost host, GraphicsContext context);

    /// <summary>State of the game at the end of an unattended run, for its statistics.</summary>
    JsonObject Describe(GameWorld world);
}
