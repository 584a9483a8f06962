using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>
/// Saves everything that a device has changed, or nothing: if the account isn't in the state any more on which the device has
/// built, because another device has saved meanwhile, this one must load and merge first.
/// </summary>
/// <param name="State">The state of the account that the profile contains; 0 if the account has no profile yet.</param>
/// <param name="Profile">The whole profile, without its ledger.</param>
/// <param name="Entries">The new entries of the ledger, the list of all that the player has earned and paid.</param>
/// <param name="Device">The settings of the device.</param>
/// <param name="Scores">The player's score for the id of each leaderboard, which keeps the highest one.</param>
internal sealed record SaveRequest(long State, byte[] Profile, byte[] Entries, byte[] Device, Dictionary<string, long> Scores)
    : PlayersRequest<SaveRequest.Outcome>
{
    public override Outcome Answer(PlayersService service, Visitor visitor)
    {
        Check(service.Rules);
        if (visitor.User is null && service.Rules?.MayCreateAccount(service.File, visitor) == false)
            throw new CloudException(CloudError.TooMany, "No further account can be created from this address at present.");
        var outcome = service.File.Do(connection =>
        {
            var user = visitor.User ?? AddAccount(connection, visitor.Device);
            var state = Save(connection, service, visitor, user.Id);
            if (state is not null && user.Name.Length > 0)
                SaveScores(connection, service.Rules, user.Id);
            return new Outcome(state, user);
        });
        visitor.User = outcome.User;
        return outcome;
    }

    private void Check(PublicRules? rules)
    {
        if (rules is null)
            return;
        if (Scores.Any(one => !rules.IsPossible(one.Key, one.Value)))
            throw new CloudException(CloudError.PermissionDenied, "Nobody can have such a score.");
        if (Device.Length > PublicRules.LargestDevice)
            throw new CloudException(CloudError.TooMany, "The device's settings are too large.");
    }

    private static GamesUser AddAccount(SqliteConnection connection, string device)
    {
        var user = Accounts.Add(connection, Guid.NewGuid().ToString("N"));
        Accounts.Enter(connection, device, user.Id, isSignedIn: false);
        return user;
    }

    /// <summary>Returns the account's new state, or null if the device must load first.</summary>
    private long? Save(SqliteConnection connection, PlayersService service, Visitor visitor, string id)
    {
        var (state, size, profile) = connection.FindAll(
            static row => (row.GetInt64(0), row.GetInt64(1), row.GetInt64(2)),
            "SELECT state, size, ifnull(length(profile), 0) FROM accounts WHERE id = $1",
            id).Cast<(long, long, long)?>().FirstOrDefault()
            // The device may have left the account over another connection.
            ?? throw new CloudException(CloudError.PermissionDenied, "The account was deleted.");
        if (state != State)
            return null;
        var growth = Profile.Length - profile + Entries.Length;
        if (growth > 0 && size + growth > PublicRules.LargestProfile)
            throw new CloudException(CloudError.TooMany, "The profile is too large.");
        service.Rules?.PayForGrowth(service.File, visitor, growth);
        state = Random.Shared.NextInt64(1, long.MaxValue);
        connection.Run(
            "UPDATE accounts SET state = $2, size = $3, profile = $4, seen = $5 WHERE id = $1",
            id, state, size + growth, Profile, Clock.UtcNow.Ticks);
        if (Entries.Length > 0)
            Ledger.Add(connection, id, Entries);
        connection.Run("UPDATE devices SET settings = $2 WHERE id = $1 AND settings IS NOT $2", visitor.Device, Device);
        return state;
    }

    private void SaveScores(SqliteConnection connection, PublicRules? rules, string id)
    {
        foreach (var (board, score) in Scores)
        {
            // A device with another version of the game may know other leaderboards.
            if (rules?.Boards.ContainsKey(board) == false)
                continue;
            connection.Run("""
                INSERT INTO scores VALUES ($1, $2, $3)
                ON CONFLICT DO UPDATE SET score = excluded.score WHERE excluded.score > score
                """, id, board, score);
        }
    }

    /// <param name="State">The account's new state; null if another device has saved since the state that this one knows.</param>
    /// <param name="User">The account, which may be a new one.</param>
    public sealed record Outcome(long? State, GamesUser User);
}
