using System.Globalization;
using System.Text.Json;

namespace Ironvale.Engine.Services;

/// <summary>
/// Settings that the operator can change while the program runs. The start option "-remoteSettings" names a file or web address
/// with a JSON object, which is read again every minute. The last values are kept for the next run. Without the option each fetch
/// succeeds, and callers get the values in <see cref="Own"/> or else their defaults.
/// </summary>
public static class RemoteSettings
{
    private const int Success = 200;
    private const int NoAnswer = 0;
    private const double Period = 60;

    private static IReadOnlyDictionary<string, string>? values;
    private static Action<FetchResult>? completed;
    private static bool hasFetched;

    // The real time of the next fetch; null before the first one.
    private static double? next;

    static RemoteSettings() => GameLoop.Resetting += () =>
    {
        values = null;
        Own = new Dictionary<string, string>();
        completed = null;
        hasFetched = false;
        next = null;
        BeforeFetch = Updated = null;
    };

    public static event Action? BeforeFetch;

    /// <summary>
    /// Raised after every fetch, whether or not it succeeded. Adding a listener also starts a fetch if there was none yet.
    /// </summary>
    public static event Action<FetchResult>? Completed
    {
        add
        {
            completed += value;
            if (hasFetched)
                return;
            hasFetched = true;
            GameLoop.Post(Fetch);
        }
        remove => completed -= value;
    }

    /// <summary>Raised when a fetch has changed the values.</summary>
    public static event Action? Updated;

    private static string? Source => StartOptions.ValueOf("-remoteSettings");

    private static string KeptFile => DataFolder.File("remote-settings.json");

    /// <summary>Values that are part of the program. They apply to keys that the operator hasn't set.</summary>
    public static IReadOnlyDictionary<string, string> Own { get; set; } = new Dictionary<string, string>();

    public static bool Has(string key) => Values().ContainsKey(key) || Own.ContainsKey(key);

    public static string GetText(string key, string otherwise = "") =>
        Values().TryGetValue(key, out var value) ? value : Own.GetValueOrDefault(key, otherwise);

    public static int GetInt(string key, int otherwise) =>
        int.TryParse(GetText(key), CultureInfo.InvariantCulture, out var number) ? number : otherwise;

    public static float GetFloat(string key, float otherwise) =>
        float.TryParse(GetText(key), CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : otherwise;

    public static bool GetBool(string key, bool otherwise) => bool.TryParse(GetText(key), out var flag) ? flag : otherwise;

    /// <summary>
    /// Fetches the values now. <see cref="Completed"/> and <see cref="Updated"/> are raised later, on the main thread.
    /// </summary>
    public static void Fetch()
    {
        hasFetched = true;
        if (next is null && Source is not null)
            GameLoop.Attach(LoopPhase.Receive, FetchWhenDue);
        next = Clock.RealTime + Period;
        Guard.Call(() => BeforeFetch?.Invoke());
        if (Source is not { } source)
            GameLoop.Post(() => Complete(Success, null));
        else if (source.StartsWith("http", StringComparison.Ordinal))
            Download.Start(source, answer => Complete(answer.Status, answer.Succeeded ? answer.Text : null));
        else
            GameLoop.Post(() =>
                Complete(File.Exists(source) ? Success : NoAnswer, File.Exists(source) ? File.ReadAllText(source) : null));
    }

    private static void FetchWhenDue()
    {
        if (Clock.RealTime >= next)
            Fetch();
    }

    private static void Complete(int status, string? text)
    {
        var fetched = text is null ? null : Read(text, Source!);
        var changed = fetched is not null && !IsSame(fetched, Values());
        if (changed)
        {
            values = fetched;
            // The new values count even if the disk is full.
            Guard.Call(() => DataFolder.Write(KeptFile, text!));
            Guard.Call(() => Updated?.Invoke());
        }
        var result = new FetchResult(fetched is not null, changed, status);
        Guard.Call(() => completed?.Invoke(result));
    }

    private static IReadOnlyDictionary<string, string> Values() =>
        values ??= (Source is not null && File.Exists(KeptFile) ? ReadKept() : null) ?? new Dictionary<string, string>();

    private static Dictionary<string, string>? ReadKept()
    {
        try
        {
            return Read(File.ReadAllText(KeptFile), KeptFile);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Who hears of the warning may ask for settings.
            values = new Dictionary<string, string>();
            Log.Warning($"The last remote settings can't be read from {KeptFile}: {e.Message}");
            return null;
        }
    }

    private static Dictionary<string, string>? Read(string text, string origin)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            return document.RootElement.EnumerateObject().ToDictionary(value => value.Name, value => value.Value.ToString());
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or ArgumentException)
        {
            Log.Warning($"The remote settings in {origin} are no JSON object, and are ignored: {e.Message}");
            return null;
        }
    }

    private static bool IsSame(Dictionary<string, string> a, IReadOnlyDictionary<string, string> b) =>
        a.Count == b.Count && a.All(pair => b.TryGetValue(pair.Key, out var other) && other == pair.Value);
}

/// <param name="FromServer">Whether values were received.</param>
/// <param name="Changed">Whether the values differ from the former ones.</param>
/// <param name="Status">The status code: 200 for success, 0 if there was no answer.</param>
public readonly record struct FetchResult(bool FromServer, bool Changed, int Status);
