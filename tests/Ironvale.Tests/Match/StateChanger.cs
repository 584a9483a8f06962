using System.Collections;
using System.Linq.Expressions;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Match;

/// <summary>
/// Gives another value to everything that a match can change in an object, whether or not a short test would come to that. Which
/// fields those are follows from the game's compiled methods: any that isn't only written while the object is created.
/// </summary>
internal static class StateChanger
{
    private const BindingFlags All =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Assembly Game = typeof(GameConsts).Assembly;

    private static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes).GetFields()
        .Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    // The type is null for properties that are set through an interface.
    private static readonly HashSet<(Type?, string)> Written = FindWritten();

    /// <param name="unit">The object that gets other values, with everything below it.</param>
    /// <param name="other">The object to which empty references point afterwards.</param>
    /// <param name="except">The names of fields that stay, with their class's name if others have the same.</param>
    public static void ChangeAll(SceneObject unit, SceneObject other, string[] except)
    {
        foreach (var component in unit.GetAllInTree<Component>(includeInactive: true)
            .Where(static one => one.GetType().Assembly == Game))
        {
            for (var type = component.GetType(); type != typeof(Component) && type is not null; type = type.BaseType)
            {
                foreach (var field in type.GetFields(All).Where(field => !field.IsStatic
                    && !UnitState.IsAmong(except, $"{component.GetType().Name}.{UnitState.NameOf(field)}")))
                    Change(component, field, other);
            }
        }
    }

    private static void Change(Component component, FieldInfo field, SceneObject other)
    {
        var value = field.GetValue(component);
        if (value is SyncedPart && value.GetType().GetProperty("Value") is { } synced)
        {
            if (Other(synced.GetValue(value), synced.PropertyType, other) is { } next)
                value.GetType().GetMethod("SetQuietly")!.Invoke(value, [next]);
        }
        else if (value is IList { IsFixedSize: false } list && field.IsInitOnly
            && Other(null, list.GetType().GetGenericArguments()[0], other) is { } item)
            list.Add(item);
        else if (!field.IsInitOnly
            && (field.FieldType.IsAssignableTo(typeof(Delegate)) || IsWritten(field))
            && Other(value, field.FieldType, other) is { } changed)
            field.SetValue(component, changed);
    }

    private static bool IsWritten(FieldInfo field) =>
        Written.Contains((field.DeclaringType, field.Name)) || Written.Contains((null, field.Name));

    private static object? Other(object? value, Type type, SceneObject other) => value switch
    {
        bool one => !one,
        int one => one + 1,
        uint one => one + 1,
        byte one => (byte)(one + 1),
        sbyte one => (sbyte)(one + 1),
        float one => one + 1,
        Enum one => Enum.GetValues(type).Cast<object>().FirstOrDefault(next => !next.Equals(one)),
        null when type.IsAssignableTo(typeof(Delegate)) => Listener(type),
        null when type == typeof(SceneObject) => other,
        null when type.IsAssignableTo(typeof(Component)) => other.GetAllInTree<Component>().FirstOrDefault(type.IsInstanceOfType),
        null when Nullable.GetUnderlyingType(type) is { } content => Activator.CreateInstance(content),
        _ => null,
    };

    /// <summary>Returns a method that does nothing.</summary>
    private static Delegate Listener(Type type)
    {
        var call = type.GetMethod("Invoke")!;
        var parameters = call.GetParameters().Select(static one => Expression.Parameter(one.ParameterType));
        return Expression.Lambda(type, Expression.Default(call.ReturnType), parameters).Compile();
    }

    private static HashSet<(Type?, string)> FindWritten()
    {
        var written = new HashSet<(Type?, string)>();
        foreach (var method in Game.GetTypes().SelectMany(static type => type.GetMethods(All)))
        {
            // The setter of an automatic property is compiled for each setting, whether or not anything calls it.
            if (method.Name is "OnCreated" || method.IsDefined(typeof(CompilerGeneratedAttribute))
                || method.DeclaringType!.FullName!.StartsWith("Ironvale.Content.", StringComparison.Ordinal)
                || method.GetMethodBody()?.GetILAsByteArray() is not { } code)
                continue;
            foreach (var (instruction, token) in Read(code))
            {
                if (instruction == OpCodes.Stfld && Resolve(method, token) is FieldInfo field)
                    written.Add((field.DeclaringType, field.Name));
                else if ((instruction == OpCodes.Call || instruction == OpCodes.Callvirt)
                    && Resolve(method, token) is MethodInfo setter && setter.Name.StartsWith("set_", StringComparison.Ordinal))
                {
                    var type = setter.DeclaringType!.IsInterface ? null : setter.DeclaringType;
                    written.Add((type, $"<{setter.Name[4..]}>k__BackingField"));
                }
            }
        }
        return written;
    }

    private static MemberInfo? Resolve(MethodInfo method, int token) => method.Module.ResolveMember(
        token, method.DeclaringType!.GetGenericArguments(), method.IsGenericMethod ? method.GetGenericArguments() : null);

    /// <summary>Returns the instructions of a method, each with the token that follows it.</summary>
    private static IEnumerable<(OpCode Instruction, int Token)> Read(byte[] code)
    {
        for (var at = 0; at < code.Length;)
        {
            var instruction = Codes[code[at] == 0xFE ? (short)(0xFE00 | code[at + 1]) : code[at]];
            at += instruction.Size;
            var size = instruction.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
            yield return (instruction, size == 4 ? BitConverter.ToInt32(code, at) : 0);
            at += size;
        }
    }
}
