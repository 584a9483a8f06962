namespace Ironvale.MasterServer.Core.Utilities;

/// <summary>
/// Fills a layout with instances of a template, one for each entry of a list. They are reused. A fixed name that nothing uses.
/// </summary>
/// <typeparam name="TItem">The component of the template that shows an entry, or <see cref="SceneObject"/>.</typeparam>
public class GenericUIList<TItem> where TItem : class
{
    private readonly SceneObject _layoutGroup;
    private readonly Template _template;
    private readonly List<SceneObject> _items;

    /// <summary>Creates the list. The given instance of a template shows the first entry.</summary>
    public GenericUIList(SceneObject template, SceneObject layoutGroup)
    {
        _layoutGroup = layoutGroup;
        _template = template.Template
            ?? throw new ArgumentException($"{template.Name} isn't an instance of a template.", nameof(template));
        _items = [template];
        template.Active = false;
    }

    public void Generate<TData>(IEnumerable<TData> data, Action<TData, TItem> fill)
    {
        var count = 0;
        foreach (var entry in data)
        {
            if (count == _items.Count)
                _items.Add(_template.Make(_layoutGroup, activate: false));
            var item = _items[count++];
            fill(entry, ComponentOf(item));
            item.Active = true;
        }
        foreach (var unused in _items.Skip(count))
            unused.Active = false;
    }

    /// <summary>Calls an action for all items, including those that aren't shown.</summary>
    public void Iterate(Action<TItem> action)
    {
        foreach (var item in _items)
            action(ComponentOf(item));
    }

    public TItem? FindObject(Func<TItem, bool> condition) => _items.Select(ComponentOf).FirstOrDefault(condition);

    /// <summary>Does the same as <see cref="FindObject"/>.</summary>
    public TItem? FindComponent(Func<TItem, bool> condition) => FindObject(condition);

    public SceneObject? GetObjectAt(int index) => _items.ElementAtOrDefault(index);

    private static TItem ComponentOf(SceneObject item) => item as TItem ?? item.Require<TItem>();
}

/// <summary>A list for entries of one type.</summary>
public sealed class GenericUIList<TData, TItem>(
    SceneObject template, SceneObject layoutGroup) : GenericUIList<TItem>(template, layoutGroup)
    where TItem : class
{
    public void Generate(IEnumerable<TData> data, Action<TData, TItem> fill) => Generate<TData>(data, fill);
}
