using Varno.Screens.Home;

namespace Varno.Bench;

/// <summary>The home screen when nobody touches it, reached as a new player reaches it.</summary>
internal sealed class HomeAtRest : Benchmark
{
    private const int Frames = 600;

    public override void Run()
    {
        using var game = new PlayedGame();
        PlayedGame.GoHome();
        Graphic[] graphics = UI.Find(HometopUI.Id)!.SceneObject.GetAllBelow<Graphic>();
        Print("a frame of the home screen at rest", Median(Frames, ListPage.Frame), Median(Frames, () => ListPage.Floor(graphics)), 2);
        Allocates("  allocated in it", ListPage.Frame);
    }
}
