// The hub, the save store and other facades are static: one game at a time.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
