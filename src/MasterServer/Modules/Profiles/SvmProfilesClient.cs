namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>Fills a player's own copy of his profile and keeps it in step with the master's.</summary>
public sealed class SvmProfilesClient(IClientSocket connection) : SvmBaseClient(connection)
{
    public void GetProfileValues(ObservableProfile profile, SuccessCallback callback) =>
        GetProfileValues(profile, callback, Connection);

    /// <summary>Later changes go to the profile that was filled last on this connection.</summary>
    public void GetProfileValues(ObservableProfile profile, SuccessCallback callback, IClientSocket connection)
    {
        if (!connection.IsConnected)
        {
            callback(false, "Not connected");
            return;
        }
        connection.SendMessage(SvmOpCodes.ClientProfileRequest, profile.PropertyCount, (status, response) =>
        {
            if (status != ResponseStatus.Success)
            {
                callback(false, response.AsString("Unknown error"));
                return;
            }
            profile.FromBytes(response.AsBytes());
            connection.SetHandler(SvmOpCodes.UpdateClientProfile, message => profile.ApplyUpdates(message.AsBytes()));
            callback(true, null);
        });
    }
}
