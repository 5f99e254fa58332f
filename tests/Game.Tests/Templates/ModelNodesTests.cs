/*
 * Loads the shipped models and checks that the nodes the game finds by path are there, and that
 * the whirlix's slots are complete and stacked in the right order. At walks a path from the root
 * of a model and gives null where it breaks off, which the tests turn into a failure.
 */
using Engine.Content;

namespace Game.Tests.Templates;

/// <summary>Places in the models that code looks up by name; a model made anew must still have them.</summary>
public sealed class ModelNodesTests
{
    private readonly ContentStore content = new ContentStore(new ContentIndex(ContentIndex.FindFolder())).AddEngineTypes();

    [Theory]
    [InlineData("whirlix/Spinner_Base", "CameraLookObject")]
    [InlineData("whirlix/Spinner_Base", "MDL_Spinner_ShadowCaster")]
    [InlineData("whirlix/Spinner_Base", "GameplayColliders/SpinnerCollider")]
    [InlineData("whirlix/Spinner_Base", "LandingColliders/LandingCollider")]
    [InlineData("launcher/Launcher_2", "PullAnchor")]
    [InlineData("launcher/Launcher_2", "LauncherMovingPart/WhirlixRestPoint")]
    [InlineData("launcher/Launcher_2", "LauncherStaticRoot/Slot_Base")]
    [InlineData("launcher/Launcher_2", "LauncherMovingPart/Slot_Pin")]
    [InlineData("launcher/Launcher_2", "BloomPresentation/Open/Slot_Front")]
    [InlineData("launcher/Launcher_Propeller", "Rotor")]
    [InlineData("launcher/Launcher_Pennants", "Pennant")]
    [InlineData("props/Crate", "MDL_Crate.001")]
    [InlineData("props/Crate", "MDL_Crate.012")]
    [InlineData("props/Flag", "Cloth")]
    [InlineData("props/Windmill", "Blades")]
    [InlineData("props/Chest", "Lid")]
    public void A_model_has_the_places_that_code_looks_up(string model, string path) =>
        Assert.NotNull(At(content.Load<Model>(model).Root, path));

    [Fact]
    public void The_whirlix_has_every_slot_below_the_pivot_that_spins()
    {
        string[] slots = ["Pin", "Base", "Core", "Disk", "Walls", "Blades", "Wing1", "BitChip", "Wing2", "Wing3", "Wing4", "Booster"];
        var pivot = At(content.Load<Model>("whirlix/Spinner_Base").Root, "UpgradeableParts/MotionOffsetPivot/VisualSpinPivot");

        // Compares names and order, so an extra child or a changed order fails as well; a missing
        // pivot gives null and fails too.
        Assert.Equal(slots.Select(slot => "Slot_" + slot), pivot?.Children.Select(child => child.Name));
    }

    [Fact]
    public void The_slots_of_the_whirlix_stand_in_the_order_in_which_its_parts_sit_on_the_top()
    {
        // Listed from the bottom up. The wings are left out, as their height is not checked here.
        string[] order = ["Pin", "Base", "Walls", "Booster", "Blades", "Disk", "Core", "BitChip"];
        var slots = At(content.Load<Model>("whirlix/Spinner_Base").Root, "UpgradeableParts/MotionOffsetPivot/VisualSpinPivot")!.Children;
        // Single throws if a slot is missing or there twice.
        var heights = order.Select(slot => slots.Single(node => node.Name == "Slot_" + slot).Position.Y).ToArray();

        // Each slot must be more than 0.05 above the one before; equal heights fail.
        Assert.All(heights.Zip(heights[1..]), pair => Assert.True(pair.Second > pair.First + 0.05f));
    }

    private static ModelNode? At(ModelNode root, string path) =>
        path.Split('/').Aggregate((ModelNode?)root, (node, name) => node?.Children.FirstOrDefault(child => child.Name == name));
}
