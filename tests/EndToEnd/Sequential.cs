// The tests start whole programs; side by side they would only make each other slow.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
