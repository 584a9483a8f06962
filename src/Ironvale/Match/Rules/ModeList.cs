namespace Ironvale.Match;

/// <summary>The modes of multiplayer matches. Matches name theirs by its index.</summary>
public sealed class ModeList(List<ModeDetails> items)
{
    public List<ModeDetails> modes { get; } = items;

    public int Count => modes.Count;

    public ModeDetails this[int index] => modes[index];

    /// <summary>-1 when there is none.</summary>
    public int GetIndexModesByID(string id) => modes.FindIndex(mode => mode.Id == id);
}
