namespace Ironvale.Match;

/// <summary>The maps of one kind of game, in the order in which menus list them.</summary>
public sealed class SceneScripObjectList(List<SceneItemDetail> items)
{
    public List<SceneItemDetail> itemList { get; } = items;

    public int Count => itemList.Count;

    public SceneItemDetail this[int index] => itemList[index];

    /// <summary>Returns the index of the map, or -1 if there is none of that name.</summary>
    public int FindIndexByName(string itemId) => itemList.FindIndex(item => item.itemId == itemId);

    public SceneItemDetail? FindByName(string itemId) => itemList.Find(item => item.itemId == itemId);

    /// <summary>Finds a map by the name of its scene, in upper or lower case.</summary>
    public SceneItemDetail? FindByScene(string sceneName) =>
        itemList.Find(item => item.sceneName.Equals(sceneName, StringComparison.InvariantCultureIgnoreCase));
}
