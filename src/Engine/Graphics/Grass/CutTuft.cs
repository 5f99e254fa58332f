namespace Engine.Graphics;

/// <summary>A tuft at the moment when it is cut.</summary>
/// <param name="Ground">The colour from which the plant makes its own.</param>
public readonly record struct CutTuft(Vector3 Position, Color32 Ground, GrassKind Kind);
