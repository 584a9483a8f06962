/*
 * Loads profiles from the master server and then reports local changes in batches.
 * FillProfileValues subscribes to a profile once its values have arrived; the first change after
 * that starts KeepSendingUpdates, which runs on and empties _modifiedProfiles at each interval.
 */
namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>Fills a game server's copies of players' profiles, and sends its changes to the master server.</summary>
public sealed class SvmProfilesServer(IClientSocket connection) : SvmBaseClient(connection)
{
    private readonly HashSet<ObservableServerProfile> _modifiedProfiles = [];
    private Routine? _sendUpdatesCoroutine;

    /// <summary>Seconds of game time between two messages with changes.</summary>
    public float ProfileUpdatesInterval { get; set; } = 0.1f;

    public void FillProfileValues(ObservableServerProfile profile, SuccessCallback callback) =>
        FillProfileValues(profile, callback, Connection);

    public void FillProfileValues(ObservableServerProfile profile, SuccessCallback callback, IClientSocket connection)
    {
        if (!connection.IsConnected)
        {
            callback(false, Refusals.NotConnected);
            return;
        }
        connection.SendMessage(SvmOpCodes.ServerProfileRequest, profile.Username, (status, response) =>
        {
            if (status != ResponseStatus.Success)
            {
                callback(false, response.AsString(Refusals.NoReason));
                return;
            }
            profile.FromBytes(response.AsBytes());
            // Reading from bytes marks some properties as changed, ObservableString for example.
            // Clearing the marks before subscribing keeps the loaded values from being sent back
            // as changes.
            profile.ClearUpdates();
            profile.ModifiedInServer += modified =>
            {
                _modifiedProfiles.Add(modified);
                _sendUpdatesCoroutine ??= SvTimer.Instance.StartRoutine(KeepSendingUpdates(connection));
            };
            callback(true, null);
        });
    }

    private IEnumerator<Wait?> KeepSendingUpdates(IClientSocket connection)
    {
        // Read once when the loop starts, so a later change of ProfileUpdatesInterval has no
        // effect on it.
        var interval = Wait.Seconds(ProfileUpdatesInterval);
        while (true)
        {
            yield return interval;
            // While the master server isn't connected, the changes are kept.
            if (_modifiedProfiles.Count == 0 || !connection.IsConnected)
                continue;
            connection.SendMessage(SvmOpCodes.UpdateServerProfile, Serializer.Write(WriteUpdates));
            _modifiedProfiles.Clear();
        }
    }

    /// <summary>
    /// The layout must match what HandleProfileUpdates reads: a count, then username, length and
    /// bytes for each profile. One changed ObservableInt gives 14 bytes of updates: 4 for the
    /// count, 2 for the key, 4 for the length, 4 for the value.
    /// </summary>
    private void WriteUpdates(EndianBinaryWriter writer)
    {
        writer.Write(_modifiedProfiles.Count);
        foreach (var profile in _modifiedProfiles)
        {
            var updates = profile.GetUpdates();
            writer.Write(profile.Username);
            writer.Write(updates.Length);
            writer.Write(updates);
            // Without this, the next message would repeat these changes.
            profile.ClearUpdates();
        }
    }
}
