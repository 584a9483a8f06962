namespace Ironvale.Players;

/// <summary>
/// Reports a player's progress. Lower values than before are ignored, so a device can report everything again when it doesn't
/// know what has arrived.
/// </summary>
/// <param name="Achievements">The percentage for the id of each achievement.</param>
/// <param name="Scores">The score for the id of each leaderboard.</param>
internal sealed record ReportRequest(Dictionary<string, double> Achievements, Dictionary<string, long> Scores)
    : PlayersRequest<bool>
{
    public override bool Answer(PlayersService service, Visitor visitor)
    {
        var player = visitor.SignedIn.Id;
        if (service.Rules is { } rules && Scores.Any(one => !rules.IsPossible(one.Key, one.Value)))
            throw new CloudException(CloudError.PermissionDenied, "Nobody can have such a score.");
        // A device with another version of the game may know other ones.
        var achievements = Achievements.Where(one => service.Rules?.Achievements.Contains(one.Key) != false);
        var scores = Scores.Where(one => service.Rules?.Boards.ContainsKey(one.Key) != false);
        return service.File.Do(connection =>
        {
            foreach (var (id, percent) in achievements)
            {
                connection.Run("""
                    INSERT INTO achievements VALUES ($1, $2, $3)
                    ON CONFLICT DO UPDATE SET percent = excluded.percent WHERE excluded.percent > percent
                    """, player, id, Math.Clamp(percent, 0, 100));
            }
            foreach (var (board, score) in scores)
            {
                connection.Run("""
                    INSERT INTO scores VALUES ($1, $2, $3)
                    ON CONFLICT DO UPDATE SET score = excluded.score WHERE excluded.score > score
                    """, player, board, score);
            }
            return true;
        });
    }
}
