/*
 * Creates a database with the tables an older master used, lets PlayersService open it, and checks
 * through the service's requests what each player still has. Write fills the file with raw SQL,
 * and the test then opens it in two rounds. The first round meets the old tables and the second
 * meets what the first one left behind, so the same assertions also show that starting again
 * changes nothing. Both rounds work on one path in the temporary folder, which Dispose deletes.
 */
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Profile.Saving;
using Microsoft.Data.Sqlite;

namespace Ironvale.Tests.Players;

public sealed class OlderAccountsTests : GameTest
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so the folder starts out empty.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("older").FullName;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void The_file_of_an_older_master_is_converted_and_nobody_loses_anything()
    {
        var path = Path.Combine(folder, "master.db");
        Write(path);
        // The service is disposed at the end of each round, so the second one reads from the disk
        // and not from memory.
        for (var start = 0; start < 2; start++)
        {
            using var service = new PlayersService(new PlayersFile(path));
            var anna = new Visitor { Device = "laptop" };
            var guest = new Visitor { Device = "phone" };
            foreach (var visitor in (Visitor[])[anna, guest])
            {
                // The device is the only thing a visitor brings. An unknown device gives null
                // here, and the test fails at Value.
                var found = service.File.Do(connection => Accounts.OfDevice(connection, visitor.Device))!.Value;
                (visitor.User, visitor.IsSignedIn) = (found.User, found.IsSignedIn);
            }
            // The row of u1 in users has an empty name. "Anna" has to come from player p1, whom
            // the credentials tie to u1. Her session names p1, so she is signed in, while the
            // session of the phone names no player.
            Assert.Equal((new GamesUser("u1", "Anna"), true), (anna.User, anna.IsSignedIn));
            Assert.Equal((new GamesUser("u2", ""), false), (guest.User, guest.IsSignedIn));

            // The profile and its separate entries are stored apart, and only the next line joins
            // them into one data store.
            var saved = new LoadRequest(0).Answer(service, anna)!;
            var profile = FireBaseSaver.DataSnapshotUserToDataStore(saved.Profile!, saved.Entries).playerDataStore;
            Assert.Equal(["hornet"], profile.unlockedTanks2.Select(static tank => tank.tankID));
            // Entry b comes first although its path sorts after a, because its dateTime is
            // earlier. Entry c holds a JSON string instead of an object and has to be left out
            // without spoiling the others.
            Assert.Equal([("b", 5), ("a", 25)], profile.coinsTransactions.Select(static entry => (entry.transactionID, entry.coins)));
            // Another device with fewer steps had replaced the profile.
            Assert.Equal(
                [("first", 4, false), ("joystick", 1, true)],
                profile.gameAchievement.Select(static one => (one.ID, one.CurrentSteps, one.IsUnlocked)));
            Assert.Equal("pt", ProfileFormat.Unpack<FireBaseDataDevice>(saved.Device!).settingsData.Lang);
            Assert.Equal(["Bo 9", "Anna 7"], new ScoresRequest("kills").Answer(service, anna)
                .Select(static entry => $"{entry.User.Name} {entry.Score}"));
            // Anna has two rows in games. The one whose name is NULL must not appear.
            Assert.Equal(["slot"], new GamesRequest().Answer(service, anna).Select(static game => game.Name));
            // Bo has a row in players but none in users or credentials, and must still be able to
            // sign in. The lower-case "bo" has to find him too.
            Assert.Equal(SignInResult.Success, new SignInRequest("bo", "", IsNew: false).Answer(service, new Visitor()).Result);
            // Before the second start, an older program opens the converted file.
            service.File.Do(static connection => connection.Run("CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY)"));
        }
        // Length throws if the file doesn't exist, so this checks both that the old file was kept
        // and that it isn't empty after two starts.
        Assert.True(new FileInfo(path + ".old").Length > 0);
    }

    private static void Write(string path)
    {
        // The profile says 2 of 5 steps, but the achievements table says 80 percent, which is 4 of
        // 5. The test expects 4, so the higher progress wins.
        var item = ProfileFormat.Write(new FireBaseDataStoreItem
        {
            UserID = "u1", unlockedTanks2 = [new UnlockTank { tankID = "hornet" }],
            gameAchievement = [new GameAchievement { ID = "first", TotalSteps = 5, CurrentSteps = 2 }],
        });
        var device = ProfileFormat.Write(new FireBaseDataDevice { settingsData = new() { Lang = "pt" } });
        // With pooling, the file could stay open after the connection is disposed and get in the
        // way of the service or of deleting the folder.
        using var connection = new SqliteConnection($"Data Source={path};Pooling=False");
        connection.Open();
        // Only the two profiles written above are bound, as $1 and $2. The odd rows are
        // deliberate: an achievement called "unknown", a game without a name, and a bare number as
        // the profile of u2. None of them may stop the conversion.
        connection.Run(
            """
            CREATE TABLE nodes (path TEXT PRIMARY KEY, json TEXT NOT NULL) WITHOUT ROWID;
            CREATE TABLE users (id TEXT PRIMARY KEY, name TEXT NOT NULL) WITHOUT ROWID;
            CREATE TABLE credentials (provider TEXT, subject TEXT, secret TEXT, user TEXT, PRIMARY KEY (provider, subject));
            CREATE TABLE devices (id TEXT PRIMARY KEY, user TEXT NOT NULL) WITHOUT ROWID;
            CREATE TABLE players (id TEXT PRIMARY KEY, name TEXT, key TEXT UNIQUE, password TEXT) WITHOUT ROWID;
            CREATE TABLE sessions (device TEXT PRIMARY KEY, player TEXT NOT NULL, seen INTEGER NOT NULL) WITHOUT ROWID;
            CREATE TABLE achievements (player TEXT, id TEXT, percent REAL NOT NULL, PRIMARY KEY (player, id)) WITHOUT ROWID;
            CREATE TABLE scores (player TEXT, board TEXT, score INTEGER NOT NULL, PRIMARY KEY (player, board)) WITHOUT ROWID;
            CREATE INDEX holders ON devices (user);
            CREATE INDEX ranking ON scores (board, score DESC);
            CREATE TABLE games (player TEXT, name TEXT, description TEXT, played INTEGER, data BLOB, cover BLOB);
            INSERT INTO players VALUES ('p1', 'Anna', 'ANNA', ''), ('p2', 'Bo', 'BO', '');
            INSERT INTO users VALUES ('u1', ''), ('u2', '');
            INSERT INTO credentials VALUES ('games', 'p1', '', 'u1');
            INSERT INTO devices VALUES ('laptop', 'u1'), ('phone', 'u2');
            INSERT INTO sessions VALUES ('laptop', 'p1', 5), ('phone', '', 6);
            INSERT INTO achievements VALUES ('p1', 'first', 80), ('p1', 'joystick', 100), ('p1', 'unknown', 100);
            INSERT INTO scores VALUES ('p1', 'kills', 7), ('p2', 'kills', 9);
            INSERT INTO games VALUES ('p1', 'slot', '', 1, x'01', NULL), ('p1', NULL, '', 1, x'01', NULL);
            INSERT INTO nodes VALUES ('/users/u1/DataStoreItem', $1), ('/devices/laptop', $2), ('/users/u1/timestamp', '5'),
                ('/users/u1/coinsTransactions/a_1', '{"transactionID":"a","coins":25,"dateTime":"2026-02-01"}'),
                ('/users/u1/coinsTransactions/b_1', '{"transactionID":"b","coins":5,"dateTime":"2026-01-01"}'),
                ('/users/u1/coinsTransactions/c_1', '"written by a changed game"'), ('/users/u2/DataStoreItem', '7');
            """,
            item, device);
    }
}
