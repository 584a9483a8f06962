namespace Ironvale.Players;

/// <summary>
/// Makes the device's anonymous account that of the player who is signed in, unless the player has one already.
/// </summary>
internal sealed record LinkRequest(string Player) : PlayersRequest<CloudUser>
{
    public override CloudUser Answer(PlayersService service, Visitor visitor)
    {
        AccountRequest.CheckPlayer(service, visitor, Player);
        if (visitor.User is not { IsAnonymous: true } anonymous)
            throw new CloudException(CloudError.PermissionDenied, "The device has no anonymous account.");
        return visitor.User = service.File.Do(connection =>
        {
            if (CloudUsers.OfPlayer(connection, Player) is not null)
                throw new CloudException(CloudError.CredentialAlreadyInUse, "The player has another account already.");
            CloudUsers.GiveTo(connection, Player, anonymous.Id);
            return CloudUsers.Enter(connection, visitor, anonymous.Id);
        });
    }
}
