using GenericContainer.Runtime;

namespace QuarletSDK.ParameterSystem;

/// <summary>The side of a parameter that does not depend on its type: what saving, binding and analytics need.</summary>
public interface IParameter : IStringConvertible
{
    bool IsAnalyticParameter { get; set; }

    string AnalyticParameterName { get; set; }

    /// <summary>The contract under which the parameter is bound: <c>GenericParameter&lt;T&gt;</c>, whatever the concrete class.</summary>
    Type ParameterType();

    Type ValueType();

    Type RuntimeType();

    /// <summary>Called when the parameter is bound and before each load; resets it where its data say so.</summary>
    void OnBind();

    /// <summary>Raises both events without a change.</summary>
    void Notify();

    void ResetToDefault();
}
