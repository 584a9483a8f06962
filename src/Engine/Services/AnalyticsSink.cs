using System.Text.Json;

namespace Ironvale.Engine.Services;

/// <summary>
/// Records what players do. The start option "-analytics" names a folder for the files, which contain one JSON object per
/// line; without it nothing is recorded. The class itself never logs anything, because errors in the log are recorded
/// too. It can be used on any thread.
/// </summary>
public sealed class AnalyticsSink(string name)
{
    private readonly Lock gate = new();

    /// <summary>
    /// The events for the cloud backend, the online service that keeps players' accounts and data. They aren't sent to that
    /// service, but only written to a file. Their values are texts, and properties such as the user's id apply to them.
    /// </summary>
    public static AnalyticsSink App { get; } = new("app");

    /// <summary>
    /// The events for the engine's own statistics. Their values have any type. Events that most games have, such as purchases,
    /// are only recorded here.
    /// </summary>
    public static AnalyticsSink Engine { get; } = new("engine");

    /// <summary>Records an event. The order of the parameters is kept.</summary>
    public void Send(string eventName, IEnumerable<KeyValuePair<string, object?>>? parameters = null)
    {
        if (StartOptions.ValueOf("-analytics") is not { } folder)
            return;
        try
        {
            // The parameters are separate from the event's name, because a parameter may be called "event" too.
            var data = new Dictionary<string, object?>();
            foreach (var (key, value) in parameters ?? [])
                data[key] = value;
            var text = JsonSerializer.Serialize(new { @event = eventName, data }) + "\n";
            lock (gate)
            {
                Directory.CreateDirectory(folder);
                File.AppendAllText(Path.Combine(folder, $"{name}.jsonl"), text);
            }
        }
        catch (Exception)
        {
            // The event is lost, and the game goes on.
        }
    }

    /// <summary>Records a property that applies to all later events, such as the user's id or the current screen.</summary>
    public void Set(string property, string value) => Send("set", [new(property, value)]);
}
