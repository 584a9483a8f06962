using System.Security.Cryptography;
using System.Text;

namespace Ironvale.Players;

/// <summary>
/// Presents a device, at the beginning of each connection. The answer tells which account it uses.
/// </summary>
/// <param name="Token">
/// A long random text that only the device knows. The service keeps its hash, which is the device's id.
/// </param>
/// <param name="IsSignedIn">Whether the player is still signed in, as far as the device knows.</param>
internal sealed record EnterRequest(string Token, bool IsSignedIn) : PlayersRequest<EnterRequest.Known>
{
    private const int IdLength = 32;
    private const int ShortestToken = 64;

    // The date of the last use decides which accounts and devices are forgotten some day, so one a day is enough.
    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    public static string IdOf(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)))[..IdLength];

    public override Known Answer(PlayersService service, Visitor visitor)
    {
        if (Token.Length < ShortestToken || visitor.Device.Length > 0)
            throw new CloudException(CloudError.PermissionDenied, "The device can't present itself in this way.");
        var device = IdOf(Token);
        var found = service.File.Do(connection => Accounts.OfDevice(connection, device), isReading: true);
        visitor.Device = device;
        if (found is not var (user, wasSignedIn, seen))
            return new Known(null, false);
        visitor.User = user;
        visitor.IsSignedIn = IsSignedIn && wasSignedIn;
        if (visitor.IsSignedIn != wasSignedIn || Clock.UtcNow - seen > Day)
        {
            service.File.Do(connection =>
            {
                Accounts.Enter(connection, device, user.Id, visitor.IsSignedIn);
                return connection.Run("UPDATE accounts SET seen = $2 WHERE id = $1", user.Id, Clock.UtcNow.Ticks);
            });
        }
        return new Known(user, visitor.IsSignedIn);
    }

    /// <param name="User">The account; null if the device has none.</param>
    /// <param name="IsSignedIn">Whether the account's player is signed in on the device.</param>
    public sealed record Known(GamesUser? User, bool IsSignedIn);
}
