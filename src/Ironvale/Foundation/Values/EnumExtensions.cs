namespace Ironvale.Foundation;

/// <summary>Helpers for enumerations whose values are sets of flags.</summary>
public static class EnumExtensions
{
    public static void CheckEnumWithFlags<T>()
    {
        if (!typeof(T).IsEnum)
            throw new ArgumentException($"Type '{typeof(T).FullName}' is not an enum");
        if (!typeof(T).IsDefined(typeof(FlagsAttribute), false))
            throw new ArgumentException($"Type '{typeof(T).FullName}' doesn't have the 'Flags' attribute");
    }

    /// <summary>Whether the two values have at least one flag in common.</summary>
    public static bool HasFlag<T>(T value, T flag) where T : struct
    {
        CheckEnumWithFlags<T>();
        return (Bits(value) & Bits(flag)) != 0;
    }

    /// <summary>All declared values that share a flag with this one, in rising order.</summary>
    public static T[] GetFlagsAsArray<T>(this T value) where T : struct
    {
        CheckEnumWithFlags<T>();
        return [.. Enum.GetValues(typeof(T)).Cast<T>().Where(declared => (Bits(declared) & Bits(value)) != 0).OrderBy(Bits)];
    }

    private static long Bits<T>(T value) where T : struct =>
        Enum.GetUnderlyingType(typeof(T)) == typeof(ulong) ? (long)Convert.ToUInt64(value) : Convert.ToInt64(value);
}
