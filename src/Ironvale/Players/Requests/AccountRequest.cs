namespace Ironvale.Players;

/// <summary>Enters the account with the profile of the player who is signed in. The first time, it is created.</summary>
internal sealed record AccountRequest(string Player) : PlayersRequest<CloudUser>
{
    public override CloudUser Answer(PlayersService service, Visitor visitor)
    {
        CheckPlayer(service, visitor, Player);
        return visitor.User = service.File.Do(connection =>
        {
            if (CloudUsers.OfPlayer(connection, Player) is { } known)
            {
                var user = CloudUsers.Enter(connection, visitor, known);
                // The device brings its settings along from the account that it used before.
                if (service.Rules is not null)
                    CloudDevices.KeepNewest(connection, known);
                return user;
            }
            var created = CloudUsers.Add(connection);
            CloudUsers.GiveTo(connection, Player, created);
            return CloudUsers.Enter(connection, visitor, created);
        });
    }

    /// <summary>
    /// Throws if another player is signed in. A file of the player's own devices takes their word for it, because the sign-in
    /// itself may be in the file of one device.
    /// </summary>
    public static void CheckPlayer(PlayersService service, Visitor visitor, string player)
    {
        if (service.Rules is not null && visitor.Player?.Id != player)
            throw new CloudException(CloudError.PermissionDenied, "Another player is signed in.");
    }
}
