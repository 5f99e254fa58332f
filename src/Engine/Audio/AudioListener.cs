namespace Engine.Audio;

/// <summary>Marks whose ears the player has. Sounds have no place in the world yet, so they are the same wherever it stands.</summary>
public sealed class AudioListener : Component;
