/*
 * Damages the saved file and its backup in many combinations, then checks which coins are loaded
 * and what the player is told. The tests keep intact contents in memory, write them back with an
 * accident applied, and load them with a fresh saver and store. Files are forbidden by holding
 * them open without sharing, which lasts only as long as the stream. Clear must run between
 * rounds, since a folder left by one would block the file of the next.
 */
using Ironvale.Profile;
using Ironvale.Profile.Saving;

namespace Ironvale.Tests.Profile;

public sealed class DamagedSaveTests : ProfileTest
{
    private static readonly string Main = JsonSaver.GetSaveFilename();
    private static readonly string Backup = JsonSaver.GetSaveFilenameBkp();

    /// <summary>What can happen to a saved file between two starts.</summary>
    private enum Accident { None, ChangedByte, Cut, Appended, Forbidden, Folder }

    [Fact]
    public void Whatever_happens_to_the_files_no_coin_is_lost_without_a_word_and_a_copy()
    {
        // Coins add up: the first content holds 677 and serves as the backup, the second holds 677
        // + 110 = 787 and serves as the main file.
        var before = SaveWith(677);
        var last = SaveWith(110);
        var random = new Random(1);
        for (var number = 0; number < 500; number++)
        {
            var (toMain, toBackup) = ((Accident)random.Next(6), (Accident)random.Next(6));
            var what = $"{number}: {toMain} and {toBackup} for the backup";
            Clear();
            var left = Spoil(Main, last, toMain, random);
            var leftOfBackup = Spoil(Backup, before, toBackup, random);
            var (saver, store) = Load(toMain == Accident.Forbidden, toBackup == Accident.Forbidden);

            // An intact main file wins, then an intact backup; with neither, the player starts
            // from 0.
            var coins = toMain == Accident.None ? 787 : toBackup == Accident.None ? 677 : 0;
            Assert.True(coins == store.playerDataStore.currency, what);
            // Saves twice, because a copy that survives the first save could still be overwritten
            // by the second.
            for (var save = 0; save < 2; save++)
                saver.Save(store);
            Assert.True(coins == Load().Store.playerDataStore.currency, what);
            // Damage to the backup alone isn't reported, as the main file has everything.
            Assert.True(toMain == Accident.None == saver.unreadSave is null, what);
            if (saver.unreadSave is not { } told)
                continue;
            Assert.True(told.Describe().Contains("677 coins") == coins > 0, what);
            Assert.True(told.Describe().Contains(DataFolder.Path) && told.Files.Any(file => Holds(file, left)), what);
            // If the backup was damaged too, its remains must also be among the files that the
            // player is told about.
            Assert.True(toBackup == Accident.None || told.Files.Any(file => Holds(file, leftOfBackup)), what);
        }
        Clear();
    }

    [Fact]
    public void While_the_devices_id_cant_be_read_the_saved_files_stay_as_they_are()
    {
        var last = SaveWith(787);
        DataFolder.Use(DataFolder.Path); // reads the id anew
        using (Forbid(DataFolder.File("device-id")))
        {
            var (saver, store) = Load();
            Assert.True(saver.unreadSave is { PreventsSaving: true });
            Assert.Throws<UnauthorizedAccessException>(() => saver.Save(store));
        }
        // Compares bytes, not coins, so even a harmless rewrite would fail.
        Assert.Equal(last, File.ReadAllBytes(Main));
        Assert.Equal(787, Load().Store.playerDataStore.currency);
    }

    private static byte[] SaveWith(int coins)
    {
        Data.AddCurrency(coins, "Round_M", $"{coins}", pAutoSave: false);
        Save();
        return File.ReadAllBytes(Main);
    }

    private static (JsonSaver Saver, DataStore Store) Load(bool isMainForbidden = false, bool isBackupForbidden = false)
    {
        // Both locks end when the method returns, so they affect loading but not the saves that
        // follow.
        using var main = isMainForbidden ? Forbid(Main) : null;
        using var backup = isBackupForbidden ? Forbid(Backup) : null;
        var loaded = (Saver: new EncryptedJsonSaver(), Store: new DataStore());
        loaded.Saver.Load(loaded.Store);
        return loaded;
    }

    /// <summary>Prevents the game from reading a file, as if it belonged to another user. That also works for administrators.</summary>
    private static FileStream Forbid(string file) => new(file, FileMode.Open, FileAccess.Read, FileShare.None);

    /// <summary>Writes a file as it is after an accident. Returns its content, or null for a folder.</summary>
    private static byte[]? Spoil(string path, byte[] content, Accident accident, Random random)
    {
        if (accident == Accident.Folder)
        {
            Directory.CreateDirectory(path);
            return null;
        }
        var more = new byte[random.Next(1, 40)];
        random.NextBytes(more);
        var place = random.Next(content.Length);
        // The XOR value is 1 to 255 and never 0, so the byte really changes. A cut may leave
        // nothing at all. Forbidden and None write the content untouched.
        byte[] spoiled = accident switch
        {
            Accident.ChangedByte => [.. content[..place], (byte)(content[place] ^ random.Next(1, 256)), .. content[(place + 1)..]],
            Accident.Cut => content[..place],
            Accident.Appended => [.. content, .. more],
            _ => content,
        };
        File.WriteAllBytes(path, spoiled);
        return spoiled;
    }

    /// <summary>
    /// Null stands for a folder, as Spoil returns it, so then only its existence counts.
    /// </summary>
    private static bool Holds(string path, byte[]? content) =>
        content is null ? Directory.Exists(path) : File.Exists(path) && content.SequenceEqual(File.ReadAllBytes(path));

    private static void Clear()
    {
        // The wildcard also finds the backup and copies whose names begin like the save's.
        foreach (var path in Directory.GetFileSystemEntries(DataFolder.Path, JsonSaver.s_Filename + "*"))
        {
            if (Directory.Exists(path))
                Directory.Delete(path);
            else
                File.Delete(path);
        }
    }
}
