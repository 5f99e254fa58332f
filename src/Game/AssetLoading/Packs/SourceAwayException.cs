namespace Game.AssetLoading;

/// <summary>Where packs come from doesn't answer, or no longer: nobody's mistake, and it may be over in a minute.</summary>
public sealed class SourceAwayException(string message, Exception? inner = null) : Exception(message, inner);
