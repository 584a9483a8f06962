using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.Loader;

namespace Ironvale.Peers;

/// <summary>
/// Runs a lambda on a simulated device, which is another copy of the program in this process. Finds the lambda's method in that
/// copy of the assembly, and translates the local variables that it uses into the copy and back.
/// </summary>
internal static class Crossing
{
    private const BindingFlags Everything =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static object? Run(Delegate work, PeerContext into)
    {
        var method = work.Method;
        if (work.Target is { } target && !IsClosure(target.GetType()))
            throw UsesTest(method);
        var there = Twin(method.DeclaringType!, into);
        var locals = work.Target is null ? null : Enter(work.Target, method, into);
        var result = there.GetMethods(Everything).Single(twin => twin.MetadataToken == method.MetadataToken)
            .Invoke(locals, BindingFlags.DoNotWrapExceptions, null, null, null);
        if (work.Target is not null)
            Leave(locals!, work.Target);
        return result;
    }

    /// <summary>Converts a value to the type of the same name on a device, or back to the test's own type.</summary>
    /// <param name="value">Any value that can be copied to a device.</param>
    /// <param name="type">The type under which the caller knows the value. It has no effect.</param>
    /// <param name="into">The device that gets the value, or null if it comes back to the test.</param>
    public static object? Translate(object? value, Type type, PeerContext? into)
    {
        if (value is null || IsPortable(value.GetType()))
            return value;
        var twin = Twin(value.GetType(), into);
        if (twin.IsEnum)
            return Enum.ToObject(twin, value);
        if (value is Array array)
            return TranslateItems(array, Array.CreateInstance(twin.GetElementType()!, array.Length), into);
        if (value is IList list && twin.IsGenericType)
            return TranslateItems(list, (IList)Activator.CreateInstance(twin)!, into);
        if (!twin.IsValueType && twin.GetMethod("<Clone>$") is null)
        {
            throw new PeerException(
                $"A {value.GetType().Name} can't leave or enter a peer: use numbers, texts, enumerations, and tuples, records and lists of them.");
        }
        var copy = RuntimeHelpers.GetUninitializedObject(twin);
        foreach (var field in FieldsOf(value.GetType()))
            Counterpart(field, twin).SetValue(copy, Translate(field.GetValue(value), field.FieldType, into));
        return copy;
    }

    private static IList TranslateItems(IList from, IList to, PeerContext? into)
    {
        for (var i = 0; i < from.Count; i++)
        {
            var item = Translate(from[i], typeof(object), into);
            if (to.IsFixedSize)
                to[i] = item;
            else
                to.Add(item);
        }
        return to;
    }

    private static object Enter(object closure, MethodInfo user, PeerContext into)
    {
        var copy = Activator.CreateInstance(Twin(closure.GetType(), into), nonPublic: true)!;
        foreach (var field in VariablesOf(closure))
        {
            var value = field.GetValue(closure);
            if (value is not null && IsClosure(value.GetType()))
                value = Enter(value, user, into);
            else if (CanCross(field.FieldType))
                value = Translate(value, field.FieldType, into);
            else if (Uses(user, field))
                throw field.Name.Contains("this") ? UsesTest(user) : Uncrossable(field);
            else
                continue;
            Counterpart(field, copy.GetType()).SetValue(copy, value);
        }
        return copy;
    }

    private static void Leave(object locals, object closure)
    {
        foreach (var field in VariablesOf(closure))
        {
            var value = Counterpart(field, locals.GetType()).GetValue(locals);
            if (value is not null && IsClosure(value.GetType()))
                Leave(value, field.GetValue(closure)!);
            else if (CanCross(field.FieldType))
                field.SetValue(closure, Translate(value, field.FieldType, null));
        }
    }

    // The compiler also caches delegates in the closure's fields. They aren't copied, because the test and the device each make
    // their own.
    private static IEnumerable<FieldInfo> VariablesOf(object closure) =>
        FieldsOf(closure.GetType()).Where(field => !field.Name.StartsWith("<>9", StringComparison.Ordinal));

    /// <summary>
    /// Whether the method's code refers to the field. A closure also holds variables that only other lambdas use; those needn't
    /// be copied to the device.
    /// </summary>
    private static bool Uses(MethodInfo method, FieldInfo field)
    {
        const byte loadField = 0x7B;
        const byte storeField = 0x7D;
        var code = method.GetMethodBody()!.GetILAsByteArray()!;
        for (var i = 0; i + 5 <= code.Length; i++)
        {
            if (code[i] is >= loadField and <= storeField && BitConverter.ToInt32(code, i + 1) == field.MetadataToken)
                return true;
        }
        return false;
    }

    private static bool CanCross(Type type) =>
        IsPortable(type) || type.IsEnum || type.IsValueType || type.GetMethod("<Clone>$") is not null
        || (type.IsArray && CanCross(type.GetElementType()!))
        || (typeof(IList).IsAssignableFrom(type) && type.IsGenericType && type.GetGenericArguments().All(CanCross));

    private static bool IsPortable(Type type) => type.HasElementType
        ? IsPortable(type.GetElementType()!)
        : PeerContext.IsShared(type.Assembly) && (type.IsGenericTypeDefinition || type.GetGenericArguments().All(IsPortable));

    private static bool IsClosure(Type type) => type.Name.StartsWith("<>c", StringComparison.Ordinal);

    private static Type Twin(Type type, PeerContext? into)
    {
        if (IsPortable(type))
            return type;
        if (type.IsArray)
            return Twin(type.GetElementType()!, into).MakeArrayType();
        if (type.IsGenericType && !type.IsGenericTypeDefinition)
        {
            return Twin(type.GetGenericTypeDefinition(), into)
                .MakeGenericType([.. type.GetGenericArguments().Select(argument => Twin(argument, into))]);
        }
        var assembly = (into ?? AssemblyLoadContext.Default).LoadFromAssemblyName(type.Assembly.GetName());
        return assembly.GetType(type.FullName!, throwOnError: true)!;
    }

    private static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            foreach (var field in level.GetFields(Everything).Where(field => !field.IsStatic))
                yield return field;
        }
    }

    private static FieldInfo Counterpart(FieldInfo field, Type twin) => FieldsOf(twin).First(other => other.Name == field.Name);

    private static PeerException UsesTest(MethodInfo method) => new(
        $"What a peer runs in {method.DeclaringType!.FullName} uses the test itself: "
        + "make the methods and fields that it needs static, or use local variables.");

    private static PeerException Uncrossable(FieldInfo variable) => new(
        $"The variable {variable.Name} is a {variable.FieldType.Name} of this side and can't enter a peer: "
        + "let the peer make or find its own.");
}
