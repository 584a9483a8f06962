using System.Runtime.InteropServices;

namespace Ironvale.Engine.Physics;

/// <summary>Keeps account of who touches whom, whatever moves them.</summary>
internal static partial class Contacts
{
    private static readonly Dictionary<long, Contact> Known = [];
    private static readonly List<LiveContact> Live = [];
    private static readonly List<Contact> Begun = [];
    private static readonly List<Contact> Ended = [];
    private static readonly Stack<Contact> Spare = new();

    // Searches come upon new pairs in an order that differs from process to process.
    private static readonly Comparison<Contact> InOrder = static (a, b) =>
    {
        var byDistance = a.Distance.CompareTo(b.Distance);
        return byDistance != 0 ? byDistance : a.Key.CompareTo(b.Key);
    };

    /// <summary>Whether the coming step's search has already found the two touching.</summary>
    public static bool IsSeen(Collider a, Collider b) =>
        Known.TryGetValue(Contact.KeyOf(a.Serial, b.Serial), out var contact) && contact.SeenAt == Simulation.StepNumber;

    /// <summary>Notes that the two touch in this step.</summary>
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

    /// <summary>After a step has moved everything.</summary>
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
