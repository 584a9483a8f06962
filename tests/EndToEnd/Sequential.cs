// The tests start whole programs; side by side they would only make each other slow. The battle takes longer than all others
// together, though, and runs beside them.
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly)]
