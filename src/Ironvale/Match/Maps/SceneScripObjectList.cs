namespace Ironvale.Match;

/// <summary>The maps of one kind of game, in the order in which they are offered.</summary>
public sealed class SceneScripObjectList(List<SceneItemDetail> items)
{
    public List<SceneItemDetail> itemList { get; } = items;

    public int Count => itemList.Count;

    public SceneItemDetail this[int index] => itemList[index];

    /// <summary>-1 when there is none.</summary>
    public int FindIndexByName(string itemId) => itemList.FindIndex(item => item.itemId == itemId);

    public SceneItemDetail? FindByName(string itemId) => itemList.Find(item => item.itemId == itemId);

    /// <summary>Letter case doesn't matter.</summary>
    public SceneItemDetail? FindByScene(string sceneName) =>
        itemList.Find(item => item.sceneName.Equals(sceneName, StringComparison.InvariantCultureIgnoreCase));
}
