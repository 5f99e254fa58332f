namespace Engine.Input;

/// <summary>What players play with.</summary>
public enum InputDevice { Pointer, Keys, Controller }
