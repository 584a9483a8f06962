using Ironvale.Engine.Multiplayer;

namespace Ironvale.Match;

/// <summary>One row of the leaderboard. The server sends all rows after each change.</summary>
/// <param name="NetId">The network id of the player's tank; 0 for a team.</param>
/// <param name="Description">The name of the player or team.</param>
/// <param name="Color">The colour of the player or team.</param>
/// <param name="position">The position on the leaderboard, from 1 on.</param>
/// <param name="Score">The score, which may be negative.</param>
/// <param name="sufix">The key of the text that follows the score.</param>
public record struct LeaderboardElement(uint NetId, string Description, Color Color, int position, int Score, string sufix)
{
    // More than there are players and teams in any match.
    private const int MostRows = 100;

    /// <summary>A whole leaderboard: a 16-bit count, then each row.</summary>
    internal static readonly WireFormat<LeaderboardElement[]> Rows = new(
        static (writer, rows) =>
        {
            writer.Write((ushort)rows.Length);
            foreach (var row in rows)
                row.Write(writer);
        },
        static reader =>
        {
            var count = reader.ReadUShort();
            if (count > MostRows)
                throw new MalformedMessageException($"a leaderboard has {count} rows");
            var rows = new LeaderboardElement[count];
            for (var i = 0; i < rows.Length; i++)
                rows[i] = Read(reader);
            return rows;
        });

    public override readonly string ToString() =>
        $"netid {NetId}, Description = {Description}, Color  = {Color}, Score = {Score}, sufix = {sufix}, position = {position}";

    private readonly void Write(NetWriter writer)
    {
        writer.WritePacked(NetId);
        writer.Write(Description);
        writer.Write(Color);
        writer.WritePacked(Score);
        writer.Write(sufix);
        writer.WritePacked(position);
    }

    private static LeaderboardElement Read(NetReader reader) => new()
    {
        NetId = reader.ReadPacked(),
        Description = PlayerCard.NameFormat.Read(reader),
        Color = reader.ReadColor(),
        Score = reader.ReadPackedInt(),
        sufix = reader.ReadText(),
        position = reader.ReadPackedInt(),
    };
}
