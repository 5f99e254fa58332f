namespace BrenvicV3;

public static partial class BrenvicAPI
{
    public static RemoteValues Remote => Mono?.Remote ?? RemoteValues.None;

    /// <summary>Null without services.</summary>
    public static UserTags? UserTags => Mono?.UserTags;

    /// <summary>As they are now. Some may be secret, so show and log none of them.</summary>
    public static Dictionary<string, string> GetAllRemoteValues() => Remote.GetAll();

    /// <summary>
    /// The value as a number, a switch, a date, or an enumerator, which is told by its name or number. Throws an
    /// <see cref="InvalidCastException"/> for any other text, and where there is none.
    /// </summary>
    public static T CastRemoteValue<T>(string key) => Remote.Cast<T>(key);

    /// <inheritdoc cref="CastRemoteValue{T}(string)"/>
    /// <param name="defaultValue">Only for a value that isn't there.</param>
    public static T CastRemoteValue<T>(string key, T defaultValue) => Remote.Has(key) ? Remote.Cast<T>(key) : defaultValue;
}
