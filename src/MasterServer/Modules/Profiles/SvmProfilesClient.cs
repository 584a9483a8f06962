namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>Fills a client's copy of the player's profile, and keeps it up to date.</summary>
public sealed class SvmProfilesClient(IClientSocket connection) : SvmBaseClient(connection)
{
    public void GetProfileValues(ObservableProfile profile, SuccessCallback callback) =>
        GetProfileValues(profile, callback, Connection);

    /// <summary>Fills a profile. Later changes are applied to the profile that was filled last on this connection.</summary>
    public void GetProfileValues(ObservableProfile profile, SuccessCallback callback, IClientSocket connection)
    {
        if (!connection.IsConnected)
        {
            callback(false, Refusals.NotConnected);
            return;
        }
        connection.SendMessage(SvmOpCodes.ClientProfileRequest, profile.PropertyCount, (status, response) =>
        {
            if (status != ResponseStatus.Success)
            {
                callback(false, response.AsString(Refusals.NoReason));
                return;
            }
            profile.FromBytes(response.AsBytes());
            connection.SetHandler(
                SvmOpCodes.UpdateClientProfile, new(Sender.PresentMaster(connection), 100_000, 20_000),
                message => profile.ApplyUpdates(message.AsBytes()));
            callback(true, null);
        });
    }
}
