/*
 * Looks up soldier definitions by index and voices by name, through static methods that read the
 * singleton's list, or empty lists while no instance exists.
 */
namespace Ironvale.Infantry;

/// <summary>Holds the definitions and voices of all soldiers.</summary>
public sealed class SoldierLibrary : PersistentSingleton<SoldierLibrary>
{
    public SoldierDefinitionList m_List { get; set; } = new([], []);

    public static SoldierDefinition GetDataForIndex(int index)
    {
        var all = GetList();
        // With three definitions, 0 to 2 are valid; -1 and 3 are logged and then throw. Without an
        // instance the count is 0, so every index throws.
        if (index >= 0 && index < all.Count)
            return all[index];
        Log.Warning($"WARNING: Requested SoldierLibrary index exceeds definition array bounds: {index} of {all.Count}.");
        throw new ArgumentOutOfRangeException(nameof(index), index, "There is no such soldier.");
    }

    /// <summary>Returns the voice of that name, or an empty one.</summary>
    public static SoldierSoundsDefinition GetSoundDataByID(string id)
    {
        // The comparison is case-sensitive, and of voices with equal names the first wins.
        foreach (var voice in Instance?.m_List.m_SoldierSoundsDefinition ?? [])
        {
            if (voice.id == id)
                return voice;
        }
        return SoldierSoundsDefinition.Empty;
    }

    public static IReadOnlyList<SoldierDefinition> GetList() => Instance?.m_List.m_SoldierDefinitionList ?? [];

    public static int GetNumberOfDefinitions() => GetList().Count;
}
