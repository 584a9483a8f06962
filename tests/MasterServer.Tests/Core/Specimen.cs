/*
 * Builds filled objects by reflection for the packet round trip, where a property that is lost or
 * swapped has to show. Make picks a value by type and calls itself for elements, keys and
 * properties, with one counter running through the whole object. A type that contains itself would
 * therefore never end.
 */
using System.Collections;

namespace Ironvale.MasterServer.Tests.Core;

/// <summary>Makes objects with a value in every property that can be set. Each text and each number is a different one.</summary>
internal sealed class Specimen
{
    private int made;

    public object Make(Type type)
    {
        made++;
        if (type == typeof(string))
            return $"text {made}";
        if (type == typeof(bool))
            return true;
        // The second value is taken because the first is usually 0, which an unread property would
        // have too. An enum with one value throws here.
        if (type.IsEnum)
            return Enum.GetValues(type).GetValue(1)!;
        if (type.IsPrimitive)
            return Convert.ChangeType(made, type);
        if (type.IsArray)
            return Fill(Array.CreateInstance(type.GetElementType()!, 2));
        var one = Activator.CreateInstance(type)!;
        if (one is IDictionary table)
            table.Add(Make(type.GenericTypeArguments[0]), Make(type.GenericTypeArguments[1]));
        else if (one is IList list)
            list.Add(Make(type.GenericTypeArguments[0]));
        else
            FillProperties(one);
        return one;
    }

    private Array Fill(Array array)
    {
        for (var i = 0; i < array.Length; i++)
            array.SetValue(Make(array.GetType().GetElementType()!), i);
        return array;
    }

    private void FillProperties(object one)
    {
        foreach (var property in one.GetType().GetProperties())
        {
            // Nullable types are unwrapped, as Activator would return null for them. Dictionaries
            // without a setter are filled in place.
            if (property.CanWrite)
                property.SetValue(one, Make(Nullable.GetUnderlyingType(property.PropertyType) ?? property.PropertyType));
            else if (property.GetValue(one) is IDictionary { IsReadOnly: false } table)
                table.Add(
                    Make(property.PropertyType.GenericTypeArguments[0]), Make(property.PropertyType.GenericTypeArguments[1]));
        }
    }
}
