namespace Ironvale.Profile.Saving;

/// <summary>Tells the player that the last save couldn't be read at the start, and what the game continues with.</summary>
public sealed class UnreadSave
{
    /// <summary>The time of the backup that was read instead; null if there was none that could be read.</summary>
    public DateTime? Restored { get; init; }

    /// <summary>The coins that the player has now.</summary>
    public int Coins { get; init; }

    /// <summary>Where the files lie now that couldn't be read.</summary>
    public required IReadOnlyCollection<string> Files { get; init; }

    /// <summary>Whether nothing is saved, because the main file could be neither read nor moved.</summary>
    public bool PreventsSaving { get; init; }

    public string Describe()
    {
        List<string> parts =
        [
            Restored is { } time
                ? Strings.GetValue("Saving.Restored", time.ToLocalTime(), Coins)
                : Strings.GetValue("Saving.Unread"),
        ];
        if (Files.Count > 0)
            parts.Add(Strings.GetValue(PreventsSaving ? "Saving.Prevented" : "Saving.UnreadFiles", DataFolder.Path));
        return string.Join("\n\n", parts);
    }
}
