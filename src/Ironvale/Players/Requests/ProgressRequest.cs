namespace Ironvale.Players;

/// <summary>Reads a player's achievements and scores from the device's own file, to report them to the master server.</summary>
internal sealed record ProgressRequest : PlayersRequest<ReportRequest>
{
    public override ReportRequest Answer(PlayersService service, Visitor visitor)
    {
        var player = visitor.SignedIn.Id;
        return service.File.Do(connection => new ReportRequest(
            connection.FindAll(
                static row => (row.GetString(0), row.GetDouble(1)),
                "SELECT id, percent FROM achievements WHERE player = $1",
                player)
                .ToDictionary(),
            connection.FindAll(
                static row => (row.GetString(0), row.GetInt64(1)), "SELECT board, score FROM scores WHERE player = $1", player)
                .ToDictionary()), isReading: true);
    }
}
