using System.Runtime.CompilerServices;

namespace Ironvale.Engine.Objects;

/// <summary>
/// Caches which component classes derive from which classes and interfaces. Searching for components is so frequent that the type
/// checks of .NET would be too slow.
/// </summary>
internal static class ComponentKinds
{
    private static readonly Dictionary<Type, int> Numbers = [];

    /// <summary>The number of a component class, counted from 0.</summary>
    public static int NumberOf(Type type)
    {
        if (!Numbers.TryGetValue(type, out var number))
        {
            number = Numbers.Count;
            Numbers.Add(type, number);
        }
        return number;
    }

    /// <summary>The component, cast to a class or interface, or null if it isn't one.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static T? As<T>(Component component, byte[] answers) where T : class
    {
        var answer = component.Kind < answers.Length ? answers[component.Kind] : Answers<T>.Unknown;
        if (answer == Answers<T>.Unknown)
            answer = Answers<T>.Find(component);
        return answer == Answers<T>.Yes ? Unsafe.As<T>(component) : null;
    }

    /// <summary>The results for one class or interface, by the numbers of the component classes.</summary>
    internal static class Answers<T> where T : class
    {
        public const byte Unknown = 0;
        public const byte No = 1;
        public const byte Yes = 2;

        public static byte[] Known = [];

        public static byte Find(Component component)
        {
            if (component.Kind >= Known.Length)
                Array.Resize(ref Known, component.Kind + 32);
            return Known[component.Kind] = component is T ? Yes : No;
        }
    }
}
