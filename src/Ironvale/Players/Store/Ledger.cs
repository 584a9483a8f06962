using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>
/// An account's ledger in the players' file: the list of all that the player has earned and paid, as bytes that only devices can
/// read. It only grows, in pages, so that neither adding an entry nor reading a part costs more with its length.
/// </summary>
internal static class Ledger
{
    private const int PageSize = 4 * 1024;

    // The pages that are read at once.
    private const int MostPages = 32;

    public static void Add(SqliteConnection connection, string account, byte[] entries)
    {
        var last = connection.FindAll(
            static row => (Number: row.GetInt32(0), Entries: row.GetFieldValue<byte[]>(1)),
            "SELECT page, entries FROM ledger WHERE account = $1 ORDER BY page DESC LIMIT 1",
            account).FirstOrDefault((Number: 0, Entries: []));
        foreach (var (i, page) in ((byte[])[.. last.Entries, .. entries]).Chunk(PageSize).Index())
            connection.Run("INSERT OR REPLACE INTO ledger VALUES ($1, $2, $3)", account, last.Number + i, page);
    }

    /// <summary>Reads the next pages. Returns the number of the page after them; null if there are no more.</summary>
    public static (byte[] Entries, int? Next) Read(SqliteConnection connection, string account, int first)
    {
        var pages = connection.FindAll(
            static row => row.GetFieldValue<byte[]>(0),
            "SELECT entries FROM ledger WHERE account = $1 AND page >= $2 ORDER BY page LIMIT $3",
            account, first, MostPages);
        var entries = new MemoryStream();
        foreach (var page in pages)
            entries.Write(page);
        return (entries.ToArray(), pages.Count == MostPages ? first + MostPages : null);
    }
}
