namespace Kestrun.Whirlix;

/// <summary>A wider view for a moment of speed.</summary>
/// <param name="Degrees">On top of the field of view.</param>
public readonly record struct ViewKick(float Degrees, float BlendInSeconds, float BlendOutSeconds);
