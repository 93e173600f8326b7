using Varno.Battle;

namespace Varno.Bench;

/// <summary>The longest frame of a game that is played for the first time: from home into a stage, and through its first half minute. Painting isn't counted. The floor is the usual frame.</summary>
internal sealed class LongFrames : Benchmark
{
    private const int Settles = 60, Fight = 60 * 30;
    private static readonly List<double> Times = [];

    public override void Run()
    {
        foreach (string content in (string[])["Varno.Content.Heroes", "Varno.Content.Mobs"]) System.Reflection.Assembly.Load(content);     // templates name their classes
        using var game = new PlayedGame();
        PlayedGame.GoHome();
        FirstUse.Prepare();                        // by now a player's game has done it
        FrameShare.IsKept = true;
        PlayedGame.Measured = Times.Add;
        IntoStage.Enter();
        Tell("a frame on the way into a stage");
        VarnoBattleUtility.GlobalInvincible = true;
        for (int i = 0; i < Settles; i++) ListPage.Frame();
        Times.Clear();
        foreach (string key in (string[])["Right", "A"]) Keyboard.Feed(key, true);
        for (int i = 0; i < Fight; i++)
        {
            if (i % 45 == 0) Keyboard.Feed("S", true);
            if (i % 45 == 20) Keyboard.Feed("S", false);
            PlayedGame.Frame();
        }
        Tell("a frame of the fight there");
        PlayedGame.Measured = null;
    }

    private static void Tell(string what)
    {
        double worst = Times.Max(), usual = Median([.. Times]);
        Print(what + ", at its longest", worst, usual, 16);
        Times.Clear();
    }
}
