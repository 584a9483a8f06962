using System.Runtime.CompilerServices;

namespace Ironvale.Engine.Objects;

/// <summary>
/// Remembers which classes of components are what. Looking for a component is what the game does most, and the runtime's own
/// tests for classes and interfaces take several times as long.
/// </summary>
internal static class ComponentKinds
{
    private static readonly Dictionary<Type, int> Numbers = [];

    /// <summary>Counts the classes of components from 0.</summary>
    public static int NumberOf(Type type)
    {
        if (!Numbers.TryGetValue(type, out var number))
        {
            number = Numbers.Count;
            Numbers.Add(type, number);
        }
        return number;
    }

    /// <summary>The component as that class or interface, or null.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static T? As<T>(Component component, byte[] answers) where T : class
    {
        var answer = component.Kind < answers.Length ? answers[component.Kind] : Answers<T>.Unknown;
        if (answer == Answers<T>.Unknown)
            answer = Answers<T>.Find(component);
        return answer == Answers<T>.Yes ? Unsafe.As<T>(component) : null;
    }

    /// <summary>What is known about one class or interface, by the numbers of the components' classes.</summary>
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
