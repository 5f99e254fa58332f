namespace Engine.Preferences;

internal enum PreferenceType { Text, Integer, Number }

/// <summary>One value in the store. A struct, so that a number set every frame allocates nothing.</summary>
internal readonly record struct PreferenceValue(PreferenceType Type, string? Text, int Integer, float Number)
{
    public static PreferenceValue Of(string text) => new(PreferenceType.Text, text, 0, 0);

    public static PreferenceValue Of(int integer) => new(PreferenceType.Integer, null, integer, 0);

    public static PreferenceValue Of(float number) => new(PreferenceType.Number, null, 0, number);
}
