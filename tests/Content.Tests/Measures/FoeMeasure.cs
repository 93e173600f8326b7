using System.Diagnostics;
using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Small foes: how often they hit somebody in half a minute, and how they live in all stages that have them.</summary>
public sealed class FoeMeasure
{
    [Fact(Explicit = true)]
    public void Foes()
    {
        using (var room = new Room()) room.Measure();
        STAGE_TABLE[] stages;
        using (var session = new Session()) stages = session.All();
        foreach (STAGE_TABLE stage in stages)
        {
            if (!Measured.IsMine()) continue;
            using var session = new Session();
            session.Measure(stage);
        }
    }

    /// <summary>The closed room of the laws.</summary>
    private sealed class Room : DuelFixture
    {
        private const int Time = 30 * Second;
        /// <summary>An even part of a round: he always begins by walking up to the foe.</summary>
        private const int Turns = 42;
        private const float Cover = 2, High = 2.5f;

        public void Measure()
        {
            foreach (MOB_TABLE row in Kinds(wardens: false))
                if (Measured.IsWanted(row.s_NAME) && Measured.IsMine()) Measured.Row("hits", row.n_ID, row.s_NAME, Fight(row), Fight(row, Walk), Fight(row, hides: true));
        }

        private int Fight(MOB_TABLE row, Action? acts = null, bool hides = false)
        {
            Begin();
            if (hides) Block(Cover, High / 2, 1, High);
            return Hits(Watch(Meet(row, new(1)), new(1), Time, acts));
        }

        /// <summary>Two seconds there, two seconds back.</summary>
        private void Walk()
        {
            bool back = GameLogicUpdateManager.GameFrame / Turns % 2 == 1;
            Prey.Down.Clear();
            Prey.Down.Add(back ? ButtonId.LEFT : ButtonId.RIGHT);
        }
    }

    /// <summary>A game of its own for each stage, which the tourist plays.</summary>
    private sealed class Session : ServedGame
    {
        private const string Fallen = "fallen";

        /// <summary>Who asks for an end, and what that is called. The first one counts; all others end by themselves. The stage asks for it in a foe's own tick when a pit has it or nobody sees it any more.</summary>
        private static readonly (string Asks, string? End)[] Ends = [("HitResolver", "beaten"), ("Crush", "crushed"), (nameof(FallingFloor), "crushed"), (nameof(Riders), "crushed"), ("BaseLogicUpdate", null), ("", "by itself")];

        private static readonly string Assets = Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";

        private sealed class Life
        {
            public required int Row;
            public required string Name;
            public double SeenFor;
            public Vector3 Place;
            public bool WasSeen;
        }

        private readonly Dictionary<string, Life> _lives = [];
        /// <summary>How those have ended who are no more.</summary>
        private readonly Dictionary<string, string?> _ends = [];

        /// <summary>All but arenas, where one waits for a rival.</summary>
        public STAGE_TABLE[] All()
        {
            Start();
            return [.. Data.STAGE_TABLE_DICT.Values.Where(stage => stage.n_TYPE < (int)StageType.Season && stage.s_STAGE.Length > 4 && File.Exists(Path.Combine(Assets, "ways", stage.s_STAGE + ".ways"))).DistinctBy(stage => stage.s_STAGE).OrderBy(stage => stage.n_ID)];
        }

        public void Measure(STAGE_TABLE stage)
        {
            WallClock.Set(OpenDay(stage));
            Start();
            Login();
            Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[LevelFor(stage) - 1].n_TOTAL_RANKEXP);
            Raise(stage.n_CP);
            StageUpdate.Seed = 1;
            Until(() => Travel.To(stage, Servers));
            Until(() => StageUpdate.GetMainPlayerVC() is not null || UI.IsOpen(StoryScreens.Talk), 60);
            // Whoever is left then goes with the stage.
            bool isWon = false;
            GenericEventManager.Instance.AttachEvent(EventManager.ID.STAGE_END_REPORT, () => isWon = true);
            var tourist = new Tourist(Assets);
            int time = 2 * Tourist.Ways(Assets, stage.s_STAGE).Expected;
            while (!tourist.Go(time))
            {
                Frames();
                if (!isWon) Look(stage);
            }
        }

        private void Look(STAGE_TABLE stage)
        {
            HashSet<string> here = [];
            foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
            {
                if (entry.mEnemy is not { InGame: true, Hp: > 0, IsBoss: false } foe || foe is BossController || !Measured.IsWanted(foe.EnemyData!.s_NAME)) continue;
                here.Add(foe.sNetSerialID);
                if (!_lives.TryGetValue(foe.sNetSerialID, out Life? life))
                {
                    _lives[foe.sNetSerialID] = life = new() { Row = foe.EnemyID, Name = foe.EnemyData!.s_NAME };
                    foe.HurtActions += who => { if (who.Hp < 1) _ends[who.sNetSerialID] = Cause(); };
                }
                bool isSeen = IsSeen(foe.Transform.Position);
                life.WasSeen |= isSeen;
                if (life.WasSeen) life.SeenFor += GameTime.Delta;
                life.Place = foe.Transform.Position;
            }
            foreach ((string id, Life life) in _lives.Where(known => !here.Contains(known.Key)).ToArray())
            {
                _lives.Remove(id);
                string end = _ends.GetValueOrDefault(id) ?? (IsOverPit(life.Place) ? Fallen : "out of the picture");
                // Nobody has met him.
                if (!life.WasSeen && end != Fallen) continue;
                Measured.Row("lives", life.Row, life.Name, stage.n_ID, end, FormattableString.Invariant($"{life.SeenFor:0.0}"));
            }
        }

        private static string? Cause()
        {
            string calls = new StackTrace().ToString();
            return Array.Find(Ends, end => calls.Contains(end.Asks, StringComparison.Ordinal)).End;
        }

        private static bool IsOverPit(Vector3 at) =>
            Scenes.FindAll<DeadAreaEvent>().Any(pit => pit.SceneObject.Get<BoxCollider2D>() is { } box && box.Bounds is var area && at.X >= area.Min.X && at.X <= area.Max.X && at.Y - 1 <= area.Max.Y && at.Y + 1 >= area.Min.Y);

        private static bool IsSeen(Vector3 place) =>
            VarnoSceneManager.Instance.MainCamera is { } camera && place - camera.Transform.Position is var way && MathF.Abs(way.X) < StageHelper.Instance.fCameraWHalf && MathF.Abs(way.Y) < StageHelper.Instance.fCameraHHalf;
    }
}
