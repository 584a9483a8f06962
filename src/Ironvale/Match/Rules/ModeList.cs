namespace Ironvale.Match;

/// <summary>The modes of multiplayer matches. A match names its mode by the index.</summary>
public sealed class ModeList(List<ModeDetails> items)
{
    public List<ModeDetails> modes { get; } = items;

    public int Count => modes.Count;

    public ModeDetails this[int index] => modes[index];

    /// <summary>Returns the index of the mode, or -1 if there is none with that id.</summary>
    public int GetIndexModesByID(string id) => modes.FindIndex(mode => mode.Id == id);
}
