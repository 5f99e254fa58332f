namespace Sdk;

/// <summary>An outside platform that starts with the services, such as one for adverts.</summary>
public interface IPlatform
{
    string Name { get; }

    /// <summary>Ends when the platform is ready.</summary>
    Task Start();
}

/// <summary>Hears of every analytics event. What goes wrong there must not reach the game.</summary>
public interface IAnalytics
{
    void Track(string name, IReadOnlyDictionary<string, string> parameters);
}
