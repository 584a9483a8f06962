using Ironvale.Engine.Input;

namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>Shows the program's log on the screen. A key hides and shows it. A fixed name that nothing uses.</summary>
public sealed partial class GUIConsole : Component
{
    // The log may be written on any thread.
    private readonly Lock _gate = new();
    private readonly Queue<LogEntry> _entries = [];
    private bool _hasChanged;

    public string Title { get; set; } = "Console";

    public bool Show { get; set; } = true;

    public bool ShowDateTime { get; set; } = true;

    /// <summary>Whether the console scrolls to the newest entry.</summary>
    public bool ShowLatest { get; set; } = true;

    /// <summary>Whether consecutive entries with the same message are shown as one.</summary>
    public bool CollapseDuplicates { get; set; }

    public Key toggleKey { get; set; } = Key.Escape;

    /// <summary>The number of entries that are kept. The oldest are dropped.</summary>
    public int MaxLogEntries { get; set; } = 1000;

    /// <summary>The distances between the window and the edges of the screen when it opens.</summary>
    public float LeftMargin { get; set; } = 20;

    public float TopMargin { get; set; } = 20;

    public float RightMargin { get; set; } = 20;

    public float BottomMargin { get; set; } = 20;

    public void Clear()
    {
        lock (_gate)
        {
            _entries.Clear();
            _hasChanged = true;
        }
    }

    /// <summary>
    /// The lines to show. The text of an entry of the kind <see cref="LogKind.Error"/> includes its stack trace.
    /// </summary>
    internal List<(string Text, LogKind Type)> Lines()
    {
        LogEntry[] entries;
        lock (_gate)
        {
            entries = [.. _entries];
            _hasChanged = false;
        }
        var lines = new List<(string, LogKind)>();
        for (var i = 0; i < entries.Length; i++)
        {
            var first = i;
            while (CollapseDuplicates && i + 1 < entries.Length && entries[i + 1].Message == entries[first].Message)
                i++;
            foreach (var line in Describe(entries[first], i - first).Split('\n'))
                lines.Add((line, entries[first].Type));
        }
        return lines;
    }

    protected override void OnEnabled() => Log.Written += Add;

    protected override void OnDisabled()
    {
        Log.Written -= Add;
        CloseWindow();
    }

    protected override void OnFrame()
    {
        if (Keyboard.WasPressed(toggleKey))
            Show = !Show;
        if (Show)
            UpdateWindow();
        else
            CloseWindow();
    }

    private void Add(string text, string stackTrace, LogKind kind)
    {
        lock (_gate)
        {
            _entries.Enqueue(new LogEntry(DateTime.Now, text, stackTrace, kind));
            while (_entries.Count > MaxLogEntries)
                _entries.Dequeue();
            _hasChanged = true;
        }
    }

    private string Describe(LogEntry entry, int duplicates)
    {
        var head = ShowDateTime ? $"{entry.DateTime:HH:mm:ss.fff}" : "";
        if (duplicates > 0)
            head += $"{(head.Length > 0 ? " " : "")}({duplicates + 1})";
        var trace = entry.Type == LogKind.Error ? $" {entry.StackTrace}" : "";
        return $"{head}{(head.Length > 0 ? ": " : "")}{entry.Message}{trace}";
    }
}
