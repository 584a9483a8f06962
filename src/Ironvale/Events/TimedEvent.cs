using System.Text.Json.Serialization;

namespace Ironvale.Events;

/// <summary>An event that is posted after a while, even if the program ended meanwhile. Saved with the player's data.</summary>
public struct TimedEvent
{
    /// <summary>The event's name, once in the list.</summary>
    public string? Event;

    /// <summary>Milliseconds; below 0 for the next start of the program, 0 for never.</summary>
    public int timeToExecute;

    /// <summary><see cref="remoteDate"/> as a file time, written just before it is saved.</summary>
    public long FloatRemoteDate;

    /// <summary>The time server's date when it was scheduled, or the first day of 1900.</summary>
    [JsonIgnore] public DateTime remoteDate;

    /// <summary>The device's tick when it was scheduled; unsigned.</summary>
    public int tickCount;
}
