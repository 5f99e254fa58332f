using Engine.Platform;

namespace Engine.Graphics;

/// <summary>What lets a renderer have its shaders ready early.</summary>
/// <param name="Kept">Compiled shaders of earlier starts.</param>
/// <param name="Recording">A file that <see cref="ForwardRenderer.Record"/> wrote; there may be none.</param>
/// <param name="OpenSide">Makes contexts for other threads; null where only the main one can draw.</param>
public sealed record WarmStart(ProgramCache Kept, string Recording, Func<ISideContext?>? OpenSide);
