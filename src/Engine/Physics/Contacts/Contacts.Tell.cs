/*
 * Delivers the changes that Contacts.Update has collected, so it must run after Update. Ended
 * contacts are reported and then go to Spare for reuse, while new ones join Live and are reported
 * as begun. Of the older entries in Live, only those with a follower are reported again. Each
 * report goes to side A, then to side B, and WasTold on each side links the beginning to the later
 * notifications.
 */
using System.Runtime.InteropServices;

namespace Ironvale.Engine.Physics;

/// <summary>Notifies the listeners: first of contacts that have ended, then of new ones, then of lasting ones.</summary>
internal static partial class Contacts
{
    /// <summary>
    /// Filled and emptied again for each side of a contact. A listener must not cause another call
    /// of Tell, which would change the list during the loop over it.
    /// </summary>
    private static readonly List<Component> Listeners = [];
    private static int followersSeen;

    private enum News { Ended, Begun, GoesOn }

    public static void Tell()
    {
        foreach (var contact in Ended)
        {
            Tell(contact, News.Ended);
            // Removes the references, because the contact is kept for reuse.
            contact.A = contact.B = default;
            Spare.Push(contact);
        }
        Ended.Clear();
        // New contacts count as lasting ones from the next step on.
        var old = Live.Count;
        foreach (var contact in Begun)
        {
            // The contact joins Live before its listeners run, because Update only looks for ended
            // contacts there.
            Live.Add(new LiveContact(contact));
            Tell(contact, News.Begun);
        }
        Begun.Clear();
        for (var i = 0; i < old; i++)
        {
            // Checked for each contact, because a listener called in this loop may add or remove a
            // follower and make the stored flags outdated.
            if (followersSeen != SceneObject.FollowerChanges)
                FindFollowers();
            if (Live[i].IsFollowed)
                Tell(Live[i].Contact, News.GoesOn);
        }
    }

    private static void FindFollowers()
    {
        followersSeen = SceneObject.FollowerChanges;
        // LiveContact is a struct, so the loop needs references into the list in order to change
        // the entries themselves.
        foreach (ref var contact in CollectionsMarshal.AsSpan(Live))
            contact.FindFollowers();
    }

    private static void Tell(Contact contact, News news)
    {
        // The stored normal points from A to B, so with these signs each side receives one that
        // points towards itself. For a normal of (0, 1, 0), A gets (0, -1, 0) and B gets (0, 1,
        // 0).
        Tell(contact, ref contact.A, contact.B.Collider, news, -1);
        Tell(contact, ref contact.B, contact.A.Collider, news, 1);
    }

    /// <param name="sign">1 for the side towards which the contact's normal and impulse point, -1 for the other.</param>
    private static void Tell(Contact contact, ref ContactSide own, Collider other, News news, float sign)
    {
        // If an earlier listener has destroyed the other collider, this side isn't notified at all.
        if (news == News.Begun ? !other.IsAlive() : !own.WasTold)
            return;
        // Set even if no listener is found, so that a component that only handles the end is still
        // called later. The side is passed by reference to keep this change.
        own.WasTold = true;
        CollectListeners(own, contact.IsTouch, news);
        foreach (var listener in Listeners)
        {
            // A listener called earlier may have stopped this one since the list was made.
            if (!listener.IsRunning)
                continue;
            try
            {
                if (contact.IsTouch)
                    Tell(listener, new Touch(own.Collider, other), news);
                else
                    Tell(
                        listener,
                        new Collision(own.Collider, other, contact.Point, contact.Normal * sign, contact.Impulse * sign),
                        news);
            }
            catch (Exception e)
            {
                // An exception from one listener doesn't keep the others from being called or the
                // list from being cleared.
                Log.Exception(e, listener);
            }
        }
        Listeners.Clear();
    }

    private static void CollectListeners(in ContactSide side, bool isTouch, News news)
    {
        switch (news)
        {
            case News.Begun when isTouch:
                side.CollectListeners<ITouchBegan>(Listeners);
                break;
            case News.Begun:
                side.CollectListeners<ICollisionBegan>(Listeners);
                break;
            case News.GoesOn when isTouch:
                side.CollectListeners<ITouchGoesOn>(Listeners);
                break;
            case News.GoesOn:
                side.CollectListeners<ICollisionGoesOn>(Listeners);
                break;
            case News.Ended when isTouch:
                side.CollectListeners<ITouchEnded>(Listeners);
                break;
            // Only the end of a collision is left here, because the guarded case above takes the
            // end of a touch.
            default:
                side.CollectListeners<ICollisionEnded>(Listeners);
                break;
        }
    }

    private static void Tell(Component listener, Touch touch, News news)
    {
        switch (news)
        {
            case News.Begun:
                (listener as ITouchBegan)?.OnTouchBegan(touch);
                break;
            case News.GoesOn:
                (listener as ITouchGoesOn)?.OnTouchGoesOn(touch);
                break;
            default:
                (listener as ITouchEnded)?.OnTouchEnded(touch);
                break;
        }
    }

    private static void Tell(Component listener, in Collision collision, News news)
    {
        switch (news)
        {
            case News.Begun:
                (listener as ICollisionBegan)?.OnCollisionBegan(collision);
                break;
            case News.GoesOn:
                (listener as ICollisionGoesOn)?.OnCollisionGoesOn(collision);
                break;
            default:
                (listener as ICollisionEnded)?.OnCollisionEnded(collision);
                break;
        }
    }
}
