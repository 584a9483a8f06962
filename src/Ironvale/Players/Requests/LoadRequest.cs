namespace Ironvale.Players;

/// <summary>
/// Reads what the master server keeps of the account that the device uses. Long data is read in several requests, so that no
/// answer needs much memory.
/// </summary>
/// <param name="State">The state that the device knows; 0 if it knows none.</param>
/// <param name="Page">The page of the ledger from which to read; 0 for the beginning and the rest of the profile.</param>
internal sealed record LoadRequest(long State, int Page = 0) : PlayersRequest<LoadRequest.Saved?>
{
    public override Saved? Answer(PlayersService service, Visitor visitor) => service.File.Do(connection =>
    {
        if (visitor.User is not { } user)
            return null;
        var account = connection.FindAll(
            static row => new Saved(row.GetInt64(0), null, null, [], null),
            "SELECT state FROM accounts WHERE id = $1",
            user.Id).FirstOrDefault();
        if (account is null || account.State == (Page > 0 ? 0 : State))
            return null;
        var (entries, next) = Ledger.Read(connection, user.Id, Page);
        return account with
        {
            Profile = Page > 0 ? null : Find("SELECT profile FROM accounts WHERE id = $1", user.Id),
            Device = Page > 0 ? null : Find("SELECT settings FROM devices WHERE id = $1", visitor.Device),
            Entries = entries,
            NextPage = next,
        };

        byte[]? Find(string query, string id) => connection.FindAll(
            static row => row.IsDBNull(0) ? null : row.GetFieldValue<byte[]>(0), query, id).FirstOrDefault();
    }, isReading: true);

    /// <param name="State">The number that identifies this state of the account.</param>
    /// <param name="Profile">The profile, as a device has sent it; only on the first page.</param>
    /// <param name="Device">The last settings of the device that asks; only on the first page.</param>
    /// <param name="Entries">A part of the ledger.</param>
    /// <param name="NextPage">The page with which the ledger goes on; null at its end.</param>
    public sealed record Saved(long State, byte[]? Profile, byte[]? Device, byte[] Entries, int? NextPage);
}
