using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>Runs an SQL statement in a single call. The statement refers to the values as $1, $2 and so on.</summary>
internal static class Sql
{
    public static int Run(this SqliteConnection connection, string statement, params ReadOnlySpan<object?> values)
    {
        using var command = Prepare(connection, statement, values);
        return command.ExecuteNonQuery();
    }

    /// <summary>Returns the first column of the first row, or null.</summary>
    public static string? Find(this SqliteConnection connection, string query, params ReadOnlySpan<object?> values)
    {
        using var command = Prepare(connection, query, values);
        return command.ExecuteScalar()?.ToString();
    }

    /// <summary>Returns what the function makes of each row.</summary>
    public static List<T> FindAll<T>(
        this SqliteConnection connection, Func<SqliteDataReader, T> read, string query, params ReadOnlySpan<object?> values)
    {
        using var command = Prepare(connection, query, values);
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    private static SqliteCommand Prepare(SqliteConnection connection, string statement, ReadOnlySpan<object?> values)
    {
        var command = connection.CreateCommand();
        command.CommandText = statement;
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i + 1}", values[i] ?? DBNull.Value);
        return command;
    }
}
