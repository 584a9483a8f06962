using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Ironvale.Engine.Services;

/// <param name="Id">The player's id, the same on every device.</param>
/// <param name="Name">The name that other players see.</param>
public sealed record GamesUser(string Id, string Name);

/// <param name="Percent">The progress from 0 to 100.</param>
public sealed record AchievementState(string Id, double Percent)
{
    public bool IsCompleted => Percent >= 100;
}

/// <param name="User">The player.</param>
/// <param name="Score">The player's best score.</param>
/// <param name="Place">The position, from 1. Players with equal scores share it.</param>
public sealed record LeaderboardEntry(GamesUser User, long Score, int Place);

/// <summary>
/// The service that knows the players and keeps their achievements and scores. In this implementation the start option
/// "-account NAME" is the player's account, and the data is in the data folder. Without the option the service isn't
/// available. Callbacks are called on the main thread, in a later frame.
/// </summary>
public static class GamesService
{
    private static Record record = new([], []);

    static GamesService() => GameLoop.Resetting += () =>
    {
        SignOut();
        Rooms = null;
        Invited = null;
    };

    /// <summary>Whether the service can be used at all.</summary>
    public static bool IsAvailable => StartOptions.ValueOf("-account") is not null;

    /// <summary>The player who is signed in, or null.</summary>
    public static GamesUser? User { get; private set; }

    /// <summary>Rooms in which players can meet before a match; null if the service has none.</summary>
    public static GamesRooms? Rooms { get; set; }

    /// <summary>
    /// Called for each new invitation. The second argument tells whether the player has already accepted it outside the
    /// game.
    /// </summary>
    public static Action<RoomInvitation, bool>? Invited { get; set; }

    public static void Authenticate(Action<bool> done) => GameLoop.Post(() =>
    {
        if (StartOptions.ValueOf("-account") is { } name)
        {
            User = new GamesUser(Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(name)))[..20], name);
            record = Load(FilePath) with { Name = name };
        }
        done(User is not null);
    });

    /// <summary>Gets a code with which another service can identify the player; empty if no player is signed in.</summary>
    public static void GetAuthCode(Action<string> done) => GameLoop.Post(() => done(User?.Id ?? ""));

    public static void SignOut()
    {
        User = null;
        record = new Record([], []);
    }

    /// <summary>Reports progress. A lower value than before is ignored.</summary>
    public static void ReportAchievement(string id, double percent, Action<bool> done) => Change(
        () => record.Achievements[id] = Math.Clamp(Math.Max(percent, record.Achievements.GetValueOrDefault(id)), 0, 100), done);

    public static void LoadAchievements(Action<IReadOnlyList<AchievementState>> done) => GameLoop.Post(
        () => done([.. record.Achievements.Select(entry => new AchievementState(entry.Key, entry.Value))]));

    /// <summary>Reports a score. A leaderboard keeps each player's best score.</summary>
    public static void ReportScore(string leaderboard, long score, Action<bool>? done = null) => Change(
        () => record.Scores[leaderboard] = Math.Max(score, record.Scores.GetValueOrDefault(leaderboard, long.MinValue)), done);

    /// <summary>
    /// Gets the scores of all accounts in this data folder, the best one first. There are none while no player is signed in.
    /// </summary>
    public static void LoadScores(string leaderboard, Action<IReadOnlyList<LeaderboardEntry>> done) => GameLoop.Post(() =>
    {
        var scores = AllRecords()
            .Where(one => one.Record.Scores.ContainsKey(leaderboard))
            .Select(one => (User: new GamesUser(one.Id, one.Record.Name), Score: one.Record.Scores[leaderboard]))
            .OrderByDescending(static one => one.Score)
            .ToList();
        done([.. scores.Select(one => new LeaderboardEntry(
            one.User, one.Score, 1 + scores.FindIndex(other => other.Score == one.Score)))]);
    });

    private const string FilePrefix = "games-service-";

    private static string FilePath => DataFolder.File($"{FilePrefix}{User!.Id}.json");

    private static IEnumerable<(string Id, Record Record)> AllRecords()
    {
        if (User is null)
            yield break;
        yield return (User.Id, record);
        if (!Directory.Exists(DataFolder.Path))
            yield break;
        foreach (var path in Directory.EnumerateFiles(DataFolder.Path, FilePrefix + "*.json"))
        {
            // Files from older versions may contain no name; they are left out.
            if (path != FilePath && Load(path) is { Name.Length: > 0 } other)
                yield return (Path.GetFileNameWithoutExtension(path)[FilePrefix.Length..], other);
        }
    }

    private static void Change(Action change, Action<bool>? done) => GameLoop.Post(() =>
    {
        if (User is not null)
        {
            change();
            // On a full disk the change still counts until the program ends.
            Guard.Call(static () => DataFolder.Write(FilePath, JsonSerializer.Serialize(record)));
        }
        done?.Invoke(User is not null);
    });

    private static Record Load(string path)
    {
        try
        {
            return File.Exists(path) ? JsonSerializer.Deserialize<Record>(File.ReadAllText(path))! : new Record([], []);
        }
        catch (JsonException e)
        {
            Log.Warning($"{path} is damaged; achievements and scores start afresh. {e.Message}");
            return new Record([], []);
        }
    }

    private sealed record Record(Dictionary<string, double> Achievements, Dictionary<string, long> Scores, string Name = "");
}
