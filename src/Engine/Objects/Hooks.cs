using System.Reflection;
using System.Runtime.CompilerServices;

namespace Ironvale.Engine.Objects;

internal enum Hook { PhysicsStep, Frame, LateFrame, FocusChanged, PauseChanged, Quit }

/// <summary>A component's position in the list of each hook, plus 1; 0 if it isn't in the list.</summary>
[InlineArray(6)]
internal struct HookSlots
{
    private int first;
}

/// <summary>
/// The components to call for each hook, a method such as OnFrame, in the order in which they were enabled. A list contains only
/// components whose class overrides the hook.
/// </summary>
internal static class Hooks
{
    private const int Count = 6;
    private static readonly string[] MethodNames = [.. Enum.GetNames<Hook>().Select(name => "On" + name)];
    private static readonly Dictionary<(Type Type, bool IsWatched), Hook[]> Overridden = [];
    private static readonly HookList[] Lists = [.. Enumerable.Range(0, Count).Select(i => new HookList(i))];
    private static readonly List<Component> FirstFrames = [];

    public static void Register(Component component)
    {
        foreach (var hook in HooksOf(component.GetType()))
            Lists[(int)hook].Add(component);
        if (!component.HadFirstFrame)
            FirstFrames.Add(component);
    }

    public static void Unregister(Component component)
    {
        foreach (var hook in HooksOf(component.GetType()))
            Lists[(int)hook].Remove(component);
    }

    /// <summary>Calls the first-frame hooks, including those of components that such a hook enables.</summary>
    public static void RunFirstFrames()
    {
        for (var i = 0; i < FirstFrames.Count; i++)
            FirstFrames[i].RunFirstFrame();
        FirstFrames.Clear();
    }

    public static void Run(Hook hook, Action<Component> call) => Lists[(int)hook].Run(call);

    public static void Clear()
    {
        FirstFrames.Clear();
        foreach (var list in Lists)
            list.Clear();
    }

    private static Hook[] HooksOf(Type type)
    {
        var key = (type, GameLoop.IsWatched);
        return Overridden.TryGetValue(key, out var known) ? known : Overridden[key] = FindHooks(type);
    }

    private static Hook[] FindHooks(Type type) =>
        [.. Enum.GetValues<Hook>().Where(hook => Overrides(type, MethodNames[(int)hook]) && IsNeeded(type, hook))];

    /// <summary>Late frame hooks are for the eye, so a process that nobody watches leaves most of them out.</summary>
    private static bool IsNeeded(Type type, Hook hook) =>
        hook != Hook.LateFrame || GameLoop.IsWatched || type.IsDefined(typeof(ActsUnseenAttribute), inherit: true);

    private static bool Overrides(Type type, string method) =>
        type.GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)
            .Any(m => m.Name == method && m.GetBaseDefinition().DeclaringType == typeof(Component)
                && m.DeclaringType != typeof(Component));

    /// <summary>
    /// Components can be added and removed while the list is called. Added ones are called from the next time on.
    /// </summary>
    private sealed class HookList(int hook)
    {
        private readonly List<Component?> items = [];
        private int holes;
        private int running;

        public void Add(Component component)
        {
            items.Add(component);
            component.Slots[hook] = items.Count;
        }

        public void Remove(Component component)
        {
            var slot = component.Slots[hook];
            if (slot == 0)
                return;
            component.Slots[hook] = 0;
            items[slot - 1] = null;
            holes++;
        }

        public void Run(Action<Component> call)
        {
            if (running == 0 && holes > 16 && holes > items.Count / 4)
                Compact();
            running++;
            var count = items.Count;
            for (var i = 0; i < count && i < items.Count; i++)
            {
                if (items[i] is { } component)
                    Guard.Call(component, call);
            }
            running--;
        }

        public void Clear()
        {
            items.Clear();
            holes = 0;
        }

        private void Compact()
        {
            items.RemoveAll(static c => c is null);
            for (var i = 0; i < items.Count; i++)
                items[i]!.Slots[hook] = i + 1;
            holes = 0;
        }
    }
}
