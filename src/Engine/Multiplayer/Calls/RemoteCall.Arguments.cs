/*
 * Wraps a delegate in an object that can both send a call and run it. Make picks the nested class
 * by the number of arguments. Its Send gets the shared writer from Begin, puts the arguments in
 * order and lets End send the message or run the call here. Run reads the arguments back in that
 * order and invokes the delegate, even when the call stays in this process.
 */
namespace Ironvale.Engine.Multiplayer;

/// <summary>The classes for remote calls, one for each number of arguments.</summary>
internal abstract partial class RemoteCall
{
    /// <summary>
    /// The index is the number of arguments minus 1, so the order matters. The length is also the
    /// limit that Make checks.
    /// </summary>
    private static readonly Type[] Kinds =
        [typeof(Call<>), typeof(Call<,>), typeof(Call<,,>), typeof(Call<,,,>), typeof(Call<,,,,>), typeof(Call<,,,,,>)];

    private static RemoteCall Make(Delegate run)
    {
        // Action has no type arguments from which a class could be built, so it is handled before
        // the lookup.
        if (run is Action plain)
            return new Call(plain);
        var type = run.GetType();
        var arguments = type.GetGenericArguments();
        // Func<int> has one type argument but fails because it returns a value. A delegate type
        // without type arguments, other than Action, fails because the count is 0.
        if (run.Method.ReturnType != typeof(void) || arguments.Length == 0 || arguments.Length > Kinds.Length)
        {
            throw new ArgumentException(
                $"{run.Method.Name} can't be called remotely: it must return nothing and take at most {Kinds.Length} arguments.");
        }
        // For Action<int, string> this takes Kinds[1], makes Call<int, string> of it and passes
        // the delegate to its constructor.
        return (RemoteCall)Activator.CreateInstance(Kinds[arguments.Length - 1].MakeGenericType(arguments), run)!;
    }

    private static void Put<T>(NetWriter writer, T value) => Wire.Default<T>().Write(writer, value);

    private static T Get<T>(NetReader reader) => Wire.Default<T>().Read(reader);

    private sealed class Call(Action run) : RemoteCall
    {
        public override Delegate Sender => (Action)Send;

        protected override void Run(NetReader r) => run();

        private void Send()
        {
            // Without an argument there is no connection to name, so Begin refuses this call if
            // its target is OneClient.
            if (Begin() is not null)
                End();
        }
    }

    private sealed class Call<A>(Action<A> run) : RemoteCall
    {
        public override Delegate Sender => (Action<A>)Send;

        protected override void Run(NetReader r) => run(Get<A>(r));

        private void Send(A a)
        {
            // A first argument that is a connection also chooses the receiver; any other gives
            // null here. After a refusal End must not run, because no message has been begun.
            if (Begin(a as NetConnection) is not { } w)
                return;
            Put(w, a);
            End();
        }
    }

    private sealed class Call<A, B>(Action<A, B> run) : RemoteCall
    {
        public override Delegate Sender => (Action<A, B>)Send;

        /// <summary>
        /// Both arguments are read before the method starts, so the method may itself make a remote
        /// call that reopens the shared reader.
        /// </summary>
        protected override void Run(NetReader r) => run(Get<A>(r), Get<B>(r));

        private void Send(A a, B b)
        {
            if (Begin(a as NetConnection) is not { } w)
                return;
            Put(w, a);
            Put(w, b);
            End();
        }
    }

    private sealed class Call<A, B, C>(Action<A, B, C> run) : RemoteCall
    {
        public override Delegate Sender => (Action<A, B, C>)Send;

        protected override void Run(NetReader r) => run(Get<A>(r), Get<B>(r), Get<C>(r));

        private void Send(A a, B b, C c)
        {
            if (Begin(a as NetConnection) is not { } w)
                return;
            Put(w, a);
            Put(w, b);
            Put(w, c);
            End();
        }
    }

    private sealed class Call<A, B, C, D>(Action<A, B, C, D> run) : RemoteCall
    {
        public override Delegate Sender => (Action<A, B, C, D>)Send;

        protected override void Run(NetReader r) => run(Get<A>(r), Get<B>(r), Get<C>(r), Get<D>(r));

        private void Send(A a, B b, C c, D d)
        {
            if (Begin(a as NetConnection) is not { } w)
                return;
            Put(w, a);
            Put(w, b);
            Put(w, c);
            Put(w, d);
            End();
        }
    }

    private sealed class Call<A, B, C, D, E>(Action<A, B, C, D, E> run) : RemoteCall
    {
        public override Delegate Sender => (Action<A, B, C, D, E>)Send;

        protected override void Run(NetReader r) => run(Get<A>(r), Get<B>(r), Get<C>(r), Get<D>(r), Get<E>(r));

        private void Send(A a, B b, C c, D d, E e)
        {
            if (Begin(a as NetConnection) is not { } w)
                return;
            Put(w, a);
            Put(w, b);
            Put(w, c);
            Put(w, d);
            Put(w, e);
            End();
        }
    }

    /// <summary>
    /// The largest form. A seventh argument would need another class like this and another entry at
    /// the end of Kinds.
    /// </summary>
    private sealed class Call<A, B, C, D, E, F>(Action<A, B, C, D, E, F> run) : RemoteCall
    {
        public override Delegate Sender => (Action<A, B, C, D, E, F>)Send;

        protected override void Run(NetReader r) => run(Get<A>(r), Get<B>(r), Get<C>(r), Get<D>(r), Get<E>(r), Get<F>(r));

        private void Send(A a, B b, C c, D d, E e, F f)
        {
            if (Begin(a as NetConnection) is not { } w)
                return;
            // This order must match the reads in Run, since the values carry no names.
            Put(w, a);
            Put(w, b);
            Put(w, c);
            Put(w, d);
            Put(w, e);
            Put(w, f);
            End();
        }
    }
}
