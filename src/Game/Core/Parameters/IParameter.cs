namespace QuarletSDK.ParameterSystem;

/// <summary>The side of a parameter that does not depend on its type: what saving, binding and analytics need.</summary>
public interface IParameter
{
    /// <summary>The contract under which the parameter is bound: <c>GenericParameter&lt;T&gt;</c>, whatever the concrete class.</summary>
    Type ParameterType();

    /// <summary>Of what it holds, such as <c>int</c>.</summary>
    Type ValueType();

    /// <summary>The concrete class.</summary>
    Type RuntimeType();

    /// <summary>Whether analytics events carry it.</summary>
    bool IsAnalyticParameter { get; set; }

    /// <summary>What it is called there. Empty for the others.</summary>
    string AnalyticParameterName { get; set; }

    /// <summary>Called when the parameter is bound and before each load; resets it where its data say so.</summary>
    void OnBind();

    void ResetToDefault();

    /// <summary>Tells the value once more, without a change.</summary>
    void Notify();

    /// <summary>Reads what <see cref="GetAsString"/> wrote. Throws a <see cref="FormatException"/> for other text and keeps the value.</summary>
    void SetFromString(string? text);

    string GetAsString();
}
