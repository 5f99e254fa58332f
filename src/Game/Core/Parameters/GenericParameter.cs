namespace QuarletSDK.ParameterSystem;

/// <summary>
/// A named value that components share and observe. There is one instance a name; it is handed out by the container,
/// saved as text and reported to analytics as the same text.
/// </summary>
public abstract class GenericParameter<T> : IParameter
{
    private T value;

    protected GenericParameter(T defaultValue, bool resetValueOnBind)
    {
        DefaultValue = defaultValue;
        ResetValueOnBind = resetValueOnBind;
        value = defaultValue;
    }

    /// <summary>Raised by every write, also of an equal value, before <see cref="ValueChanged"/>.</summary>
    public event Action? Changed;

    public event Action<T>? ValueChanged;

    public T Value
    {
        get => value;
        set
        {
            this.value = value;
            Notify();
        }
    }

    public virtual T DefaultValue { get; }

    /// <summary>
    /// Loading a level without a stored value then starts from the default. Without it the value of the level before stays.
    /// </summary>
    public bool ResetValueOnBind { get; }

    public bool IsAnalyticParameter { get; set; }

    public string AnalyticParameterName { get; set; } = "";

    public Type ParameterType() => typeof(GenericParameter<T>);

    public Type ValueType() => typeof(T);

    public Type RuntimeType() => GetType();

    public void OnBind()
    {
        if (ResetValueOnBind)
            ResetToDefault();
    }

    public void ResetToDefault() => Value = DefaultValue;

    public void Notify()
    {
        Changed.Raise();
        ValueChanged.Raise(value);
    }

    /// <summary>Throws a <see cref="FormatException"/> for text of another type and keeps the value.</summary>
    public abstract void SetFromString(string? text);

    public abstract string GetAsString();
}
