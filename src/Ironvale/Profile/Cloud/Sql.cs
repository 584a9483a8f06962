using Microsoft.Data.Sqlite;

namespace Ironvale.Profile.Cloud;

/// <summary>Runs an SQL statement in a single call. The statement refers to the values as $1, $2 and so on.</summary>
internal static class Sql
{
    public static int Run(this SqliteConnection connection, string statement, params ReadOnlySpan<string> values)
    {
        using var command = Prepare(connection, statement, values);
        return command.ExecuteNonQuery();
    }

    /// <summary>Returns the first column of the first row, or null.</summary>
    public static string? Find(this SqliteConnection connection, string query, params ReadOnlySpan<string> values)
    {
        using var command = Prepare(connection, query, values);
        return command.ExecuteScalar()?.ToString();
    }

    /// <summary>Returns the first two columns of all rows.</summary>
    public static List<(string, string)> FindAll(
        this SqliteConnection connection, string query, params ReadOnlySpan<string> values)
    {
        using var command = Prepare(connection, query, values);
        using var reader = command.ExecuteReader();
        var rows = new List<(string, string)>();
        while (reader.Read())
            rows.Add((reader.GetString(0), reader.GetString(1)));
        return rows;
    }

    private static SqliteCommand Prepare(SqliteConnection connection, string statement, ReadOnlySpan<string> values)
    {
        var command = connection.CreateCommand();
        command.CommandText = statement;
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command;
    }
}
