namespace Engine.Graphics;

/// <summary>Work for the graphics card before any camera draws: painting into a target, or without one computing.</summary>
internal readonly record struct Preparation(
    Material Material, RenderTarget? Target, Geometry? Geometry, Matrix4x4 ToTarget, Color? Clear, int Groups);
