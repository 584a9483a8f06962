using System.Runtime.InteropServices;
using System.Text.Json.Serialization;

namespace Ironvale.Profile;

/// <summary>Everything that is saved for the players of this device.</summary>
public sealed class DataStore : IJsonOnSerializing, IJsonOnDeserialized
{
    /// <summary>Guards <see cref="PersistentEvents"/>, which are saved on another thread than they change on.</summary>
    [JsonIgnore] public readonly Lock lockSavePersistentEvents = new();

    public List<TimedEvent> PersistentEvents = [];

    void IJsonOnSerializing.OnSerializing()
    {
        lock (lockSavePersistentEvents)
        {
            foreach (ref var scheduled in CollectionsMarshal.AsSpan(PersistentEvents))
                scheduled.FloatRemoteDate = scheduled.remoteDate.ToFileTime();
        }
    }

    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (ref var scheduled in CollectionsMarshal.AsSpan(PersistentEvents))
            scheduled.remoteDate = DateTime.FromFileTime(scheduled.FloatRemoteDate);
    }
}
