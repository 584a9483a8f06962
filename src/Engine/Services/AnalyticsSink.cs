using System.Text.Json;

namespace Ironvale.Engine.Services;

/// <summary>
/// Takes notes of what players do. They go to a file in the folder that "-analytics" names, one JSON object per line;
/// without that option they are dropped. It never logs anything, since errors in the log are events themselves.
/// Any thread may call it.
/// </summary>
public sealed class AnalyticsSink(string name)
{
    private readonly Lock gate = new();

    /// <summary>The cloud backend's: events with texts, a user and a current screen.</summary>
    public static AnalyticsSink App { get; } = new("app");

    /// <summary>The engine's own: events with values of any kind, and standard events.</summary>
    public static AnalyticsSink Engine { get; } = new("engine");

    /// <summary>Parameters keep their order.</summary>
    public void Send(string eventName, IEnumerable<KeyValuePair<string, object?>>? parameters = null)
    {
        if (StartOptions.ValueOf("-analytics") is not { } folder)
            return;
        try
        {
            // Apart from the event's name, which a parameter may share.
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

    /// <summary>Such as the user's id or the current screen, which belong to all later events.</summary>
    public void Set(string property, string value) => Send("set", [new(property, value)]);
}
