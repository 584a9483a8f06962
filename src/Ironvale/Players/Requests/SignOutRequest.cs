namespace Ironvale.Players;

/// <summary>Signs the player out on this device. The device keeps the account with the player's profile.</summary>
internal sealed record SignOutRequest : PlayersRequest<bool>
{
    public override bool Answer(PlayersService service, Visitor visitor)
    {
        service.File.Do(connection => connection.Run("UPDATE devices SET signed = 0 WHERE id = $1", visitor.Device));
        visitor.IsSignedIn = false;
        return true;
    }
}
