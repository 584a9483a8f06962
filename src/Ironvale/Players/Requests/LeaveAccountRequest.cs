/*
 * Deletes the account in the file first and clears visitor.User only afterwards, so a deletion
 * that throws leaves the visitor with its account.
 */
namespace Ironvale.Players;

/// <summary>Deletes the device's anonymous account with its profile.</summary>
internal sealed record LeaveAccountRequest : PlayersRequest<bool>
{
    public override bool Answer(PlayersService service, Visitor visitor)
    {
        // A visitor without an account is refused here as well.
        if (visitor.User is not { IsAnonymous: true } anonymous)
            throw new CloudException(CloudError.PermissionDenied, "The device has no anonymous account.");
        service.File.Do(connection =>
        {
            CloudUsers.Delete(connection, anonymous.Id);
            return true;
        });
        visitor.User = null;
        return true;
    }
}
