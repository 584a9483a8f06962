using System.Text.Json.Serialization;

namespace Ironvale.Events;

/// <summary>
/// An event that is scheduled for later. It is saved with the player's data, so it is posted even if the program ended meanwhile.
/// </summary>
public struct TimedEvent
{
    /// <summary>The event's name. Each name is scheduled at most once.</summary>
    public string? Event;

    /// <summary>Milliseconds until the event is posted; below 0 for the next start of the program, 0 for never.</summary>
    public int timeToExecute;

    /// <summary><see cref="remoteDate"/> as a file time, for the save file. It is written just before saving.</summary>
    public long FloatRemoteDate;

    /// <summary>The time server's date when the event was scheduled, or the first day of 1900 if it was unknown.</summary>
    [JsonIgnore] public DateTime remoteDate;

    /// <summary>
    /// When the event was scheduled, in milliseconds since the device was started. Cast it to uint, because large numbers are
    /// stored as negative ones. It is used if <see cref="remoteDate"/> is unknown. After a restart of the device, the delay
    /// begins anew when the program starts.
    /// </summary>
    public int tickCount;
}
