using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Shots come out of pools, too: whatever one has flown before, it flies as its row tells, and to both sides alike.</summary>
public class ShotTests : DuelFixture
{
    private const int Start = 1, Flight = 240, Many = 40, Lasts = 150, HaltsAt = 15;
    private const float Muzzle = 0.5f, Near = 0.1f;
    /// <summary>Letters fall where chance lets them.</summary>
    private const string Letters = "p_airmail_003";

    /// <summary>Two ahead, one above and one behind.</summary>
    private static readonly Vector2[] Places = [new(2, 1), new(6, 1), new(4, 4), new(-3, 1)];

    private Sandbag[] _bags = [];
    /// <summary>Where the last shot has flown.</summary>
    private Vector3 _end;

    [Fact]
    public void A_shot_hits_the_same_whatever_it_was_before_and_to_both_sides()
    {
        Begin();
        _bags = [.. Places.Select(_ => Sandbag.Hang(default, 0.6f))];
        List<string> faults = [];
        foreach (IGrouping<string, SKILL_TABLE> model in Data.SKILL_TABLE_DICT.Values.GroupBy(row => row.s_MODEL).ToArray())
        {
            // Rows that tell the same way are one.
            SKILL_TABLE[] rows = [.. model.DistinctBy(r => (r.n_TYPE, r.n_TRACKING, r.n_SPEED, r.f_DISTANCE, r.f_RANGE, r.n_SHOTLINE, r.n_NUM_SHOOT, r.s_FIELD, r.n_ROLLBACK, r.n_THROUGH, r.s_REBOUND, r.n_LINK_SKILL))];
            foreach (SKILL_TABLE row in rows)
            {
                if (!HasOne(row)) break;
                string fresh = Shoot(row, 1), left = Shoot(row, -1);
                // Whatever seeks turns back to those whom it has passed, on either side of them.
                if (left != fresh && row is { n_TRACKING: 0, s_MODEL: not Letters }) faults.Add($"{row.n_ID} {row.s_MODEL} hits {fresh} to the right, and {left} to the left");
                foreach (SKILL_TABLE earlier in rows)
                {
                    HasOne(row);
                    Shoot(earlier, 1);
                    if (Shoot(row, 1) is var again && again != fresh) faults.Add($"{row.n_ID} {row.s_MODEL} hits {fresh} as a new one, and {again} when it has been {earlier.n_ID}");
                }
            }
        }
        Faults.None(faults);
    }

    [Fact]
    public void A_pause_changes_no_flight()
    {
        Begin();
        _bags = [.. Places.Select(_ => Sandbag.Hang(default, 0.6f))];
        List<string> faults = [];
        foreach (SKILL_TABLE row in Data.SKILL_TABLE_DICT.Values.DistinctBy(row => (row.s_MODEL, row.n_TRACKING > 0, row.n_SHOTLINE)).ToArray())
        {
            if (!HasOne(row)) continue;
            (string straight, Vector3 end) = (Shoot(row, 1), _end);
            if (Shoot(row, 1, Pause(GameLogicUpdateManager.GameFrame, Lasts)) is var halted && halted != straight) faults.Add($"{row.n_ID} {row.s_MODEL} hits {straight}, and {halted} with a pause in its flight");
            if (Vector3.Distance(end, _end) > Near) faults.Add($"{row.n_ID} {row.s_MODEL} ends at {end}, and at {_end} with a pause in its flight");
        }
        Faults.None(faults);
    }

    [Fact]
    public void Shots_end_whatever_number_another_player_tells()
    {
        const int Longest = 600;
        Begin();
        List<string> faults = [];
        foreach (SKILL_TABLE row in Data.SKILL_TABLE_DICT.Values.DistinctBy(row => row.s_MODEL).ToArray())
        {
            StageResManager.LoadBulletBySkillTable(row);
            Frames(1);
            if (PoolManager.Instance.PatternOf(row.s_MODEL) is not SeriesBullet) continue;
            BulletBase shot = BulletBase.Take(row)!;
            shot.UpdateBulletData(row, "me", -7, 1);
            shot.Active(Vector3.UnitY, Vector3.UnitX, Layers.Mask("Enemy"));
            for (int i = 0; i < Longest && !shot.bIsEnd; i++) Frames();
            if (!shot.bIsEnd) faults.Add(row.s_MODEL);
        }
        Faults.None(faults);
    }

    /// <summary>A new pool with a single shot in it, so that the next one is the same again.</summary>
    private static bool HasOne(SKILL_TABLE row)
    {
        PoolManager pools = PoolManager.Instance;
        pools.ClearPoolItem(row.s_MODEL);
        StageResManager.LoadBulletBySkillTable(row);
        Frames(3);
        if (pools.PatternOf(row.s_MODEL) is not BulletBase) return false;
        BulletBase[] all = [.. Enumerable.Range(0, Many).Select(_ => BulletBase.Take(row)!)];
        foreach (BulletBase other in all.AsSpan(1)) EngineObject.RemoveNow(other.SceneObject);
        pools.BackToPool(all[0], row.s_MODEL);
        return true;
    }

    private static bool IsUpsideDown(Transform shot) => Vector3.Transform(shot.LocalScale.Y * Vector3.UnitY, shot.Rotation).Y < -0.5f;

    /// <summary>How often it hits each of them. There may be a pause in its flight.</summary>
    private string Shoot(SKILL_TABLE row, int side, Action? pause = null)
    {
        for (int i = 0; i < _bags.Length; i++)
        {
            _bags[i].Lost.Clear();
            _bags[i].selfBuffManager.ClearBuff();
            _bags[i].Transform.Position = new(side * Places[i].X, Places[i].Y, 0);
        }
        Prey.selfBuffManager.ClearBuff();
        Frames(3);
        Stand(new(side));
        try
        {
            BulletBase shot = BulletBase.Take(row)!;
            shot.UpdateBulletData(row, "me", 1, 1, side);
            shot.SetBulletAtk(new WeaponStatus { nATK = 100, nHIT = 100 }, Prey.selfBuffManager.sBuffStatus);
            shot.Active(new Vector3(side * Muzzle, 1, 0), new Vector3(side, 0, 0), Layers.Mask("Enemy"));
            string way = "";
            for (int flown = 0; flown < Flight; flown += VarnoGameManager.Instance.IsGamePause ? 0 : 1)
            {
                if (!shot.bIsEnd) _end = shot.Transform.Position;
                if (flown == Start && !shot.bIsEnd && IsUpsideDown(shot.Transform)) way = ", upside down";
                if (flown >= HaltsAt) pause?.Invoke();
                Frames();
            }
            return string.Join(',', _bags.Select(bag => bag.Lost.Count)) + way;
        }
        catch (NullReferenceException e) { return "nobody, for it breaks " + e.StackTrace!.Split('\n')[0].Trim(); }
        finally
        {
            foreach (BulletBase old in Scenes.FindAll<BulletBase>())
                if (!old.bIsEnd) old.BackToPool();
        }
    }
}
