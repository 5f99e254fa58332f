/*
 * Steps through a list of scenes with two buttons and shows the name of the active one. AddTo
 * builds the canvas under the persistent root, so it outlives a change of scene. A click goes to
 * Load, which locks both buttons; SceneLoaded then calls Show, which finds the place in the list
 * anew and unlocks the buttons that have a neighbour to go to.
 */
using Engine.UI;
using Game.UI;

namespace Game.Debug.Walk;

/// <summary>Buttons that lead to the next and to the previous test scene. There is one in a game, and it stays through all scenes.</summary>
public sealed class SceneNavigator(Button previousButton, Button nextButton, Label sceneNameText, IReadOnlyList<string> sceneNames) : Component
{
    /// <summary>
    /// Index of the active scene in sceneNames, or -1 when it isn't listed, which keeps both
    /// buttons off.
    /// </summary>
    private int current = -1;

    /// <summary>Does nothing where one is already.</summary>
    public static void AddTo(GameWorld world, IReadOnlyList<string> sceneNames)
    {
        if (world.FindFirst<SceneNavigator>() is not null)
            return;

        var canvas = new SceneObject("Scene Navigator", world.Scenes.Persistent).Add(new Canvas { SortingOrder = 100 });
        canvas.Rect.Fill();
        var name = canvas.Rect.AddText("Name", "", Theme.Text(44));
        name.Rect.Hang(new Vector2(0.5f, 1), 0, -170, 400, 60);
        canvas.Object.Add(new SceneNavigator(AddButton("<", 0.2f), AddButton(">", 0.8f), name, sceneNames));

        Button AddButton(string sign, float side)
        {
            var block = Block.Add(canvas.Rect, sign, Tone.Blue);
            block.Rect.Hang(new Vector2(side, 1), 0, -170, 110, 90);
            block.Face.AddText("Text", sign, Theme.Text(54));
            return block.AddControl<Button>();
        }
    }

    protected override void OnEnabled()
    {
        World.Scenes.SceneLoaded += Show;
        previousButton.Clicked += Previous;
        nextButton.Clicked += Next;
        // Fills in the scene that is active already instead of waiting for the next event.
        Show(World.Scenes.Active);
    }

    protected override void OnDisabled()
    {
        World.Scenes.SceneLoaded -= Show;
        previousButton.Clicked -= Previous;
        nextButton.Clicked -= Next;
    }

    private void Previous() => Load(current - 1);

    private void Next() => Load(current + 1);

    /// <summary>
    /// Relies on Show for a valid index: a button is enabled only while the list has an entry on
    /// its side.
    /// </summary>
    private void Load(int index)
    {
        // A second click must not load two scenes into each other.
        previousButton.Interactable = nextButton.Interactable = false;
        World.Scenes.Load(sceneNames[index], additive: false).Completion.Forget("The next test scene");
    }

    private void Show(Scene scene)
    {
        var active = World.Scenes.Active.Name;
        // The number of names before the match is its index: "rain" after "grass" and "surfaces"
        // gives 2. Without a match it is the length of the list, which the next line turns into
        // -1.
        current = sceneNames.TakeWhile(name => name != active).Count();
        current = current == sceneNames.Count ? -1 : current;
        sceneNameText.Text = active;
        previousButton.Interactable = current > 0;
        nextButton.Interactable = current >= 0 && current < sceneNames.Count - 1;
    }
}
