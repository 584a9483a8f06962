using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>
/// Presents a device, at the beginning of each connection. The answer tells who is still signed in on it.
/// </summary>
/// <param name="Token">
/// A long random text that only the device knows. The service keeps its hash, which is the device's id.
/// </param>
/// <param name="IsSignedIn">Whether the player is still signed in, as far as the device knows.</param>
internal sealed record EnterRequest(string Token, bool IsSignedIn) : PlayersRequest<EnterRequest.Known>
{
    public const int IdLength = 32;

    private const int ShortestToken = 64;

    public static string IdOf(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)))[..IdLength];

    public override Known Answer(PlayersService service, Visitor visitor)
    {
        if (Token.Length < ShortestToken || visitor.Device.Length > 0)
            throw new CloudException(CloudError.PermissionDenied, "The device can't present itself in this way.");
        var device = IdOf(Token);
        var known = service.File.Do(connection =>
        {
            if (!IsSignedIn)
                connection.Run("UPDATE sessions SET player = '' WHERE device = $1", device);
            connection.Run("UPDATE sessions SET seen = $2 WHERE device = $1", device, Clock.UtcNow.Ticks);
            return Recognise(connection, device);
        });
        visitor.Device = device;
        visitor.Player = known.Player;
        visitor.User = known.User;
        return known;
    }

    public static Known Recognise(SqliteConnection connection, string device)
    {
        var players = connection.FindAll(
            static row => new GamesUser(row.GetString(0), row.GetString(1)),
            "SELECT id, name FROM players JOIN sessions ON player = id WHERE device = $1",
            device);
        return new Known(players.FirstOrDefault(), CloudUsers.OfDevice(connection, device));
    }

    public sealed record Known(GamesUser? Player, CloudUser? User);
}
