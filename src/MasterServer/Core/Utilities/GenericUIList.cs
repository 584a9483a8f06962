namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>Fills a layout with one copy of a template for each entry of some data, and uses the copies again.</summary>
/// <typeparam name="TItem">The template's component that shows an entry, or the scene object itself.</typeparam>
public class GenericUIList<TItem> where TItem : class
{
    private readonly SceneObject _layoutGroup;
    private readonly List<SceneObject> _items;

    /// <summary>The template is the first item.</summary>
    public GenericUIList(SceneObject template, SceneObject layoutGroup)
    {
        _layoutGroup = layoutGroup;
        _items = [template];
        template.Active = false;
    }

    public void Generate<TData>(IEnumerable<TData> data, Action<TData, TItem> fill)
    {
        var count = 0;
        foreach (var entry in data)
        {
            if (count == _items.Count)
                _items.Add(_items[0].Copy(_layoutGroup, activate: false));
            var item = _items[count++];
            fill(entry, ComponentOf(item));
            item.Active = true;
        }
        foreach (var unused in _items.Skip(count))
            unused.Active = false;
    }

    /// <summary>Also for those that are not shown.</summary>
    public void Iterate(Action<TItem> action)
    {
        foreach (var item in _items)
            action(ComponentOf(item));
    }

    public TItem? FindObject(Func<TItem, bool> condition) => _items.Select(ComponentOf).FirstOrDefault(condition);

    /// <inheritdoc cref="FindObject"/>
    public TItem? FindComponent(Func<TItem, bool> condition) => FindObject(condition);

    public SceneObject? GetObjectAt(int index) => _items.ElementAtOrDefault(index);

    private static TItem ComponentOf(SceneObject item) => item as TItem ?? item.Require<TItem>();
}

/// <summary>The same for one type of data.</summary>
public sealed class GenericUIList<TData, TItem>(
    SceneObject template, SceneObject layoutGroup) : GenericUIList<TItem>(template, layoutGroup)
    where TItem : class
{
    public void Generate(IEnumerable<TData> data, Action<TData, TItem> fill) => Generate<TData>(data, fill);
}
