namespace Ironvale.Players;

/// <summary>Creates an account that only this device can use until a player signs in, and enters it.</summary>
internal sealed record AnonymousRequest : PlayersRequest<CloudUser>
{
    public override CloudUser Answer(PlayersService service, Visitor visitor)
    {
        if (visitor.User is { } known)
            return known;
        if (service.Rules is { } rules && !rules.MayCreateAccount(visitor))
            throw new CloudException(CloudError.TooMany, "Too many accounts were created from this address within an hour.");
        return visitor.User = service.File.Do(
            connection => CloudUsers.Enter(connection, visitor, CloudUsers.Add(connection)));
    }
}
