namespace Engine.Graphics;

/// <summary>A tuft that is cut, or that hasn't grown back wholly since.</summary>
/// <param name="Ground">The colour from which the plant makes its own.</param>
/// <param name="Share">How much of it is gone, or has fallen just now, 0 to 1.</param>
public readonly record struct CutTuft(Vector3 Position, Color32 Ground, GrassKind Kind, float Share);
