namespace Ironvale.Foundation;

/// <summary>Walks a linked list in a circle: the first node follows the last one.</summary>
public static class CircularLinkedList
{
    public static LinkedListNode<T> NextOrFirst<T>(this LinkedListNode<T> node) => node.Next ?? node.List!.First!;

    public static LinkedListNode<T> PreviousOrLast<T>(this LinkedListNode<T> node) => node.Previous ?? node.List!.Last!;
}
