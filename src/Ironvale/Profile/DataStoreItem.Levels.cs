using System.Text.Json.Serialization;

namespace Ironvale.Profile;

/// <summary>Progress in the campaign. While the game runs it is kept in a table, in the file as a list.</summary>
public sealed partial class DataStoreItem
{
    [JsonIgnore] private OrderedDictionary<string, LevelData> m_LevelsDictionary = [];

    /// <summary>The progress in one level. Changes to it are saved with the profile, unless the id is empty.</summary>
    public LevelData GetLevelData(string id)
    {
        if (string.IsNullOrEmpty(id))
            return new LevelData(id);
        if (!m_LevelsDictionary.TryGetValue(id, out var level))
        {
            level = new LevelData(id);
            m_LevelsDictionary.Add(id, level);
        }
        return level;
    }

    /// <summary>Copies the table to the list.</summary>
    public void LevelDataSerialize() => levels = [.. m_LevelsDictionary.Values];

    /// <summary>Moves the list to the table. Of two entries with the same id the first one counts.</summary>
    public void LevelDataDeserialize()
    {
        m_LevelsDictionary = [];
        foreach (var level in levels)
        {
            if (level.id.Length > 0)
                m_LevelsDictionary.TryAdd(level.id, level);
        }
        levels = [];
    }

    /// <summary>Adds the objectives that the other profile has achieved.</summary>
    internal void MergeLevels(DataStoreItem theirs)
    {
        foreach (var (id, their) in theirs.m_LevelsDictionary)
        {
            var mine = GetLevelData(id).objectivesAchieved;
            for (var i = 0; i < their.objectivesAchieved.Count; i++)
            {
                if (i < mine.Count)
                    mine[i] |= their.objectivesAchieved[i];
                else
                    mine.Add(their.objectivesAchieved[i]);
            }
        }
    }
}
