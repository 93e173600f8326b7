using Varno.Game.Weapons;

namespace Varno.Bench;

/// <summary>The list of weapons with 300 of them while it scrolls, reached as a player reaches it: the game's own work, and the whole frame if there is a screen.</summary>
internal sealed class WeaponList : Benchmark
{
    private const int First = 1001, Weapons = 300, Frames = 600;
    private const double InTime = 1000 / 60.0;
    private const float Speed = 6000;

    private float _speed = Speed;

    public override void Run()
    {
        using (new PlayedGame())
        {
            LoopScroll list = Open();
            Graphic[] graphics = list.SceneObject.GetAllBelow<Graphic>();
            Print("a frame of 300 weapons while they scroll", Median(Frames, () => Scroll(list, ListPage.Frame)), Median(Frames, () => ListPage.Floor(graphics)), 2);
            Allocates("  allocated in it", () => Scroll(list, ListPage.Frame));
        }
        if (Environment.GetEnvironmentVariable("DISPLAY") is null or "") return;
        using (new PlayedGame(window: true))
        {
            LoopScroll list = Open();
            void Frame() => Scroll(list, () => EngineHost.RunFrame(1 / 60f));
            PrintDrawn("  with its drawing, in 1280 by 720", Frame, InTime);
double[] all = [.. Enumerable.Range(0, Frames).Select(_ => Time(Frame))];
            // On a machine that others use too, the quickest frame tells most.
            Console.WriteLine(FormattableString.Invariant($"{"  the quickest of them",-56}{all.Min(),9:0.000} ms"));
        }
    }

    /// <summary>Rows like those of the game, two of three owned.</summary>
    private static LoopScroll Open()
    {
        PlayedGame.GoHome();
        WEAPON_TABLE[] rows = [.. Data.WEAPON_TABLE_DICT.Values.Where(row => row.n_ENABLE_FLAG != 0)];
        for (int id = First; id < First + Weapons; id++)
        {
            WEAPON_TABLE like = rows[id % rows.Length];
            Data.WEAPON_TABLE_DICT[id] = new()
            {
                n_ID = id, n_TYPE = like.n_TYPE, n_RARITY = like.n_RARITY, s_ICON = like.s_ICON, w_NAME = like.w_NAME, n_ENABLE_FLAG = 1, n_UNLOCK_ID = like.n_UNLOCK_ID, n_UNLOCK_COUNT = like.n_UNLOCK_COUNT,
            };
            if (id % 3 != 0) Net.dicWeapon[id] = new() { netInfo = new() { WeaponID = id, Exp = 150 * (id - First), Star = (byte)(id % 6), Chip = (ushort)(id % 4) } };
        }
        VarnoUIBase? page = null;
        UI.Open(WeaponScreens.Weapons);
        PlayedGame.Until(() => (page = UIManager.Instance.LastUI) is CollectionUI { IsLock: false });
        return page!.SceneObject.GetBelow<LoopScroll>()!;
    }

    /// <summary>Down and up again, six rows in a fifth of a second.</summary>
    private void Scroll(LoopScroll list, Action frame)
    {
        if (list.Normalized.Y <= 0) _speed = Speed;
        else if (list.Normalized.Y >= 1) _speed = -Speed;
        list.Velocity = new(0, _speed);
        frame();
    }
}
