using System.Reflection;

namespace Ironvale.Engine.BehaviourTrees;

/// <summary>The names that the JSON files of behaviour trees can use for tasks and for kinds of variables.</summary>
public static class TreeTypes
{
    private static readonly Dictionary<string, Type> TaskTypes = [];
    private static readonly Dictionary<Type, FieldInfo[]> Fields = [];
    private static readonly Dictionary<Type, FieldInfo[]> States = [];
    private static readonly Dictionary<string, Type> VariableTypes = new()
    {
        ["bool"] = typeof(Shared<bool>),
        ["int"] = typeof(Shared<int>),
        ["float"] = typeof(Shared<float>),
        ["text"] = typeof(Shared<string>),
        ["vector"] = typeof(Shared<Vector3>),
        ["rectangle"] = typeof(Shared<Rect>),
        ["object"] = typeof(Shared<SceneObject>),
        ["objects"] = typeof(Shared<List<SceneObject>>),
        ["template"] = typeof(Shared<Template>),
    };

    static TreeTypes() => Include(typeof(TreeTypes).Assembly);

    internal static IReadOnlyDictionary<string, Type> Tasks => TaskTypes;

    internal static IReadOnlyDictionary<string, Type> Variables => VariableTypes;

    /// <summary>
    /// Makes an assembly's tasks available by their class names, and its classes derived from <see cref="Shared{T}"/> as
    /// kinds of variables. Must be called before trees that use them are loaded.
    /// </summary>
    public static void Include(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes().Where(type => type is { IsAbstract: false, IsGenericTypeDefinition: false }))
        {
            if (type.IsSubclassOf(typeof(TreeTask)))
                Add(TaskTypes, type);
            else if (type.IsSubclassOf(typeof(Shared)))
                Add(VariableTypes, type);
        }
    }

    /// <summary>
    /// The public fields of a task class that can be set, in the order of the code; those of the class itself come before those
    /// of its base classes.
    /// </summary>
    internal static FieldInfo[] FieldsOf(Type task)
    {
        if (Fields.TryGetValue(task, out var known))
            return known;
        const BindingFlags own = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        var found = new List<FieldInfo>();
        for (var level = task; level != typeof(TreeTask); level = level.BaseType!)
            found.AddRange(level.GetFields(own).Where(field => !field.IsInitOnly).OrderBy(field => field.MetadataToken));
        return Fields[task] = [.. found];
    }

    /// <summary>All fields of a task class, private ones included, except those that tie the task to its tree.</summary>
    internal static FieldInfo[] StateOf(Type task)
    {
        if (States.TryGetValue(task, out var known))
            return known;
        const BindingFlags own =
            BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        var found = new List<FieldInfo>();
        for (var level = task; level != typeof(TreeTask) && level != typeof(ParentTask); level = level.BaseType!)
            found.AddRange(level.GetFields(own));
        return States[task] = [.. found];
    }

    /// <summary>The name that the JSON files use for variables of a type; the type's own name if there is none.</summary>
    internal static string KindOf(Type value)
    {
        var shared = typeof(Shared<>).MakeGenericType(value);
        return VariableTypes.FirstOrDefault(kind => kind.Value.IsAssignableTo(shared)).Key ?? value.Name;
    }

    private static void Add(Dictionary<string, Type> known, Type type)
    {
        if (!known.TryAdd(type.Name, type) && known[type.Name] != type)
            throw new ArgumentException($"{type} and {known[type.Name]} have one name, but trees tell them apart by it.");
    }
}
