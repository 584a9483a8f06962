/*
 * Answers requests for whole profiles and takes in changes from game servers, working on the
 * _profiles that the login code fills. Initialize registers the three handlers, two of them only
 * for peers with the permission to edit profiles. A batch of changes is split by username, and
 * Apply brings each part into the profile and passes it on to the player's client.
 */
namespace Ironvale.MasterServer.Modules.Profiles;

public partial class ProfilesModule
{
    protected virtual void HandleClientProfileRequest(IIncommingMessage message)
    {
        var clientPropertyCount = message.AsInt();
        if (message.Peer.GetExtension<ProfileExtension>() is not { Profile: var profile })
        {
            message.Respond("Profile not found", ResponseStatus.Failed);
            return;
        }
        profile.ClientPeer = message.Peer;
        // A different count is only logged. The profile is still sent, and the client skips
        // entries for properties that it doesn't have.
        if (!IgnoreProfileMissmatchError && clientPropertyCount != profile.PropertyCount && message.Peer.MayComplain())
            Logger.Error(
                $"Client requested a profile with {clientPropertyCount} properties, but server constructed a profile with " +
                    $"{profile.PropertyCount}. Make sure that you've changed the profile factory on the ProfilesModule");
        message.Respond(profile.ToBytes(), ResponseStatus.Success);
    }

    protected virtual void HandleGameServerProfileRequest(IIncommingMessage message)
    {
        // Only memory is searched, not the database, so a player whose profile is still loading
        // gets a failed response.
        if (_profiles.TryGetValue(message.AsString(), out var profile))
            message.Respond(profile.ToBytes(), ResponseStatus.Success);
        else
            message.Respond(ResponseStatus.Failed);
    }

    protected virtual void HandleProfileUpdates(IIncommingMessage message) =>
        message.Deserialize(Serializer.Read(reader =>
        {
            for (var left = reader.ReadInt32(); left > 0; left--)
            {
                var username = reader.ReadString();
                var updates = reader.ReadBytes(reader.ReadInt32());
                // The bytes have been read by now, so skipping an unknown username leaves the
                // reader at the next entry.
                if (_profiles.TryGetValue(username, out var profile))
                    Apply(profile, updates);
            }
        }));

    private static void ReportRefused(IPeer peer)
    {
        if (peer.MayComplain())
            Logs.Error(
                "Master server received an update for a profile, but peer who tried to update it "
                    + "did not have sufficient permissions");
    }

    private static void Apply(ObservableServerProfile profile, byte[] updates)
    {
        // Earlier changes by the master server are sent first, to keep the order.
        TellClient(profile);
        try
        {
            profile.ApplyUpdates(updates);
        }
        catch (Exception e)
        {
            // Properties applied before the exception stay changed and marked, so the routine that
            // OnProfileChanged started still sends them.
            Logs.Error("Error while trying to handle profile updates from master server");
            Logs.Error(e);
            return;
        }
        // The changes are passed on to the client as they were received. Without this call, the master server would send them
        // again with its own next changes.
        profile.ClearUpdates();
        if (profile.ClientPeer is { IsConnected: true } client)
            client.SendMessage(SvmOpCodes.UpdateClientProfile, updates, DeliveryMethod.ReliableSequenced);
    }
}
