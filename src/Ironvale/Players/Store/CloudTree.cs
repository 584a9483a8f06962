using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>
/// Stores a large JSON tree in rows of a table. Each row is a part of the tree that was written in one piece, and no row lies
/// within another. A path looks like "/users/ID/timestamp".
/// </summary>
internal static class CloudTree
{
    /// <summary>Reads the value at a path; null if there is none.</summary>
    public static JsonNode? Read(SqliteConnection connection, string path)
    {
        if (FindRowAround(connection, path) is { } row)
            return Descend(JsonNode.Parse(row.Json), path[row.Path.Length..]);
        JsonObject? tree = null;
        foreach (var (place, json) in connection.FindAll(
            static row => (row.GetString(0), row.GetString(1)),
            "SELECT path, json FROM nodes WHERE path > $1 || '/' AND path < $1 || '0'",
            path))
            Put(tree ??= [], place[path.Length..], JsonNode.Parse(json));
        return tree;
    }

    /// <summary>Replaces everything at a path; null removes it.</summary>
    public static void Write(SqliteConnection connection, string path, JsonNode? value)
    {
        if (FindRowAround(connection, path) is { } row && row.Path != path)
        {
            var tree = JsonNode.Parse(row.Json)!.AsObject();
            Put(tree, path[row.Path.Length..], value);
            connection.Run("UPDATE nodes SET json = $2 WHERE path = $1", row.Path, tree.ToJsonString());
            return;
        }
        connection.Run("DELETE FROM nodes WHERE path = $1 OR (path > $1 || '/' AND path < $1 || '0')", path);
        if (value is not null)
            connection.Run("INSERT INTO nodes VALUES ($1, $2)", path, value.ToJsonString());
    }

    private static (string Path, string Json)? FindRowAround(SqliteConnection connection, string path)
    {
        for (var around = path; around.Length > 0; around = around[..around.LastIndexOf('/')])
        {
            if (connection.Find("SELECT json FROM nodes WHERE path = $1", around) is { } json)
                return (around, json);
        }
        return null;
    }

    private static JsonNode? Descend(JsonNode? node, string path)
    {
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            node = (node as JsonObject)?[name];
        return node;
    }

    private static void Put(JsonObject tree, string path, JsonNode? value)
    {
        var names = path.Split('/', StringSplitOptions.RemoveEmptyEntries);
        foreach (var name in names[..^1])
        {
            if (tree[name] is not JsonObject inner)
                tree[name] = inner = [];
            tree = inner;
        }
        if (value is null)
            tree.Remove(names[^1]);
        else
            tree[names[^1]] = value.DeepClone();
    }
}
