using System.Runtime.InteropServices;

namespace Ironvale.Engine.Physics;

/// <summary>Keeps the list of all colliders that touch. The physics library pushes them apart.</summary>
internal static partial class Contacts
{
    private static readonly Dictionary<long, Contact> Known = [];
    private static readonly List<LiveContact> Live = [];
    private static readonly List<Contact> Begun = [];
    private static readonly List<Contact> Ended = [];
    private static readonly Stack<Contact> Spare = new();

    // New contacts are found in an order that may differ between processes, so they are sorted.
    private static readonly Comparison<Contact> InOrder = static (a, b) =>
    {
        var byDistance = a.Distance.CompareTo(b.Distance);
        return byDistance != 0 ? byDistance : a.Key.CompareTo(b.Key);
    };

    /// <summary>Whether the two colliders have already been found touching in this step.</summary>
    public static bool IsSeen(Collider a, Collider b) =>
        Known.TryGetValue(Contact.KeyOf(a.Serial, b.Serial), out var contact) && contact.SeenAt == Simulation.StepNumber;

    /// <summary>Records that two colliders touch in this step.</summary>
    public static Contact See(Collider a, Collider b, bool isTouch)
    {
        ref var contact = ref CollectionsMarshal.GetValueRefOrAddDefault(
            Known, Contact.KeyOf(a.Serial, b.Serial), out var isKnown);
        if (!isKnown)
        {
            contact = Spare.TryPop(out var spare) ? spare : new Contact();
            contact.Begin(a, b, isTouch);
            Begun.Add(contact);
        }
        contact!.SeenAt = Simulation.StepNumber;
        contact.IsPassing = false;
        return contact;
    }

    /// <summary>Finds new and ended contacts. Called after a step has moved all bodies.</summary>
    public static void Update()
    {
        CollisionSearch.Run();
        TouchSearch.Run();
        for (var i = Live.Count - 1; i >= 0; i--)
        {
            if (Live[i].IsAtRest && !Simulation.RulesChanged)
                continue;
            var contact = Live[i].Contact;
            if (contact.SeenAt == Simulation.StepNumber || contact.IsUndisturbed)
                continue;
            Live[i] = Live[^1];
            Live.RemoveAt(Live.Count - 1);
            Known.Remove(contact.Key);
            Ended.Add(contact);
        }
        Begun.Sort(InOrder);
        Ended.Sort(InOrder);
        Scenery.Changed.Clear();
        Stirs.Stirred.Clear();
    }

    public static void Reset()
    {
        Known.Clear();
        Live.Clear();
        Begun.Clear();
        Ended.Clear();
    }
}
