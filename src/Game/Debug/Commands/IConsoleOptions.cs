using BrenvicV3;

namespace Game.Debug.Commands;

/// <summary>
/// Buttons and lines that the game itself offers in the debug console. They are made when the console first comes, so nobody else pays for them.
/// </summary>
public interface IConsoleOptions
{
    void AddTo(DebugEntries entries);
}
