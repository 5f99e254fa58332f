namespace QuarletSDK.ParameterSystem;

/// <summary>The side of a parameter that does not depend on its type: what saving, binding and analytics need.</summary>
public interface IParameter
{
    /// <summary>The contract under which the parameter is bound: <c>GenericParameter&lt;T&gt;</c>, whatever the concrete class.</summary>
    Type ParameterType();

    /// <summary>Called when the parameter is bound and before each load; resets it where its data say so.</summary>
    void OnBind();

    void ResetToDefault();

    /// <summary>Reads what <see cref="GetAsString"/> wrote. Throws a <see cref="FormatException"/> for other text and keeps the value.</summary>
    void SetFromString(string? text);

    string GetAsString();
}
