namespace Ironvale.Infantry;

/// <summary>Knows all looks and voices of soldiers.</summary>
public sealed class SoldierLibrary : PersistentSingleton<SoldierLibrary>
{
    public SoldierDefinitionList m_List { get; set; } = new([], []);

    public static SoldierDefinition GetDataForIndex(int index)
    {
        var all = GetList();
        if (index >= 0 && index < all.Count)
            return all[index];
        Log.Warning($"WARNING: Requested SoldierLibrary index exceeds definition array bounds: {index} of {all.Count}.");
        throw new ArgumentOutOfRangeException(nameof(index), index, "There is no such soldier.");
    }

    /// <summary>An empty voice when there is none of that name.</summary>
    public static SoldierSoundsDefinition GetSoundDataByID(string id)
    {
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
