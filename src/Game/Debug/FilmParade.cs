/*
 * Registers a scene that shows the interstitial films in an endless loop. The factory adds a
 * camera, prepares the films and only then adds the component, whose frame update opens the next
 * film once the last screen is gone.
 */
using Engine.Graphics;
using Game.Films;
using Sdk;

namespace Game.Debug;

/// <summary>All short films, one after another. <c>./play --scene films</c></summary>
public sealed class FilmParade : Component, IFrameUpdate
{
    private const string SceneName = "films";

    private readonly Queue<FilmShow> programme = new(
        from film in FilmProgramme.Of(AdvertFormat.Interstitial)
        select new FilmShow(film, HasReward: FilmProgramme.Of(AdvertFormat.Rewarded).Contains(film), Pays: true, new FilmNetworkSettings()));

    private FilmScreen? playing;

    public static void Register(SceneManager scenes) => scenes.Register(SceneName, static async (root, _, _) =>
    {
        new SceneObject("Camera", root.Transform).Add<Camera>();
        var parade = new FilmParade();
        await FilmStage.Prepare(root.World, parade.programme.Select(static show => show.Film));
        new SceneObject("Parade", root.Transform).Add(parade);
    });

    public void FrameUpdate()
    {
        if (playing.Exists())
            return;

        // Moves the head to the tail and opens it from there: A, B, C becomes B, C, A and A plays.
        // Dequeue throws on an empty queue.
        programme.Enqueue(programme.Dequeue());
        playing = FilmScreen.Open(World, programme.Last());
    }
}
