/*
 * Turns up to six values into one tuple format, whose writing and reading delegates handle the
 * items one after another. Each item goes through the default format of its own type. Nothing is
 * written here to mark the number or types of the items, so writer and reader must use the same
 * type arguments in the same order.
 */
namespace Ironvale.Engine.Multiplayer;

/// <summary>The arguments of a remote call as one value; each travels as its type always does.</summary>
internal static class CallFormats
{
    /// <summary>
    /// Writes and reads no bytes, for a call without arguments.
    /// </summary>
    public static WireFormat<ValueTuple> None { get; } = new(static (_, _) => { }, static _ => default);

    /// <summary>
    /// C# evaluates the parts of a tuple from left to right, so Item1 is read first, just as it was
    /// written first.
    /// </summary>
    public static WireFormat<(A, B)> Of<A, B>() => new(
        static (w, v) => { Put(w, v.Item1); Put(w, v.Item2); },
        static r => (Get<A>(r), Get<B>(r)));

    public static WireFormat<(A, B, C)> Of<A, B, C>() => new(
        static (w, v) => { Put(w, v.Item1); Put(w, v.Item2); Put(w, v.Item3); },
        static r => (Get<A>(r), Get<B>(r), Get<C>(r)));

    public static WireFormat<(A, B, C, D)> Of<A, B, C, D>() => new(
        static (w, v) => { Put(w, v.Item1); Put(w, v.Item2); Put(w, v.Item3); Put(w, v.Item4); },
        static r => (Get<A>(r), Get<B>(r), Get<C>(r), Get<D>(r)));

    public static WireFormat<(A, B, C, D, E)> Of<A, B, C, D, E>() => new(
        static (w, v) => { Put(w, v.Item1); Put(w, v.Item2); Put(w, v.Item3); Put(w, v.Item4); Put(w, v.Item5); },
        static r => (Get<A>(r), Get<B>(r), Get<C>(r), Get<D>(r), Get<E>(r)));

    public static WireFormat<(A, B, C, D, E, F)> Of<A, B, C, D, E, F>() => new(
        static (w, v) => { Put(w, v.Item1); Put(w, v.Item2); Put(w, v.Item3); Put(w, v.Item4); Put(w, v.Item5); Put(w, v.Item6); },
        static r => (Get<A>(r), Get<B>(r), Get<C>(r), Get<D>(r), Get<E>(r), Get<F>(r)));

    private static void Put<T>(NetWriter writer, T value) => Wire.Default<T>().Write(writer, value);

    private static T Get<T>(NetReader reader) => Wire.Default<T>().Read(reader);
}
