using Varno.Battle;
using Varno.Desktop;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>Heroes of the real game in one of its stages, one after the other, with sandbags to try their skills on.</summary>
public abstract class PracticeFixture : ServedGame
{
    protected const int Patience = 400;
    protected const int Settles = 10;
    private const int Stage = 111, Level = 60, Seed = 7, Lasts = 110, Moment = 3, SecondPress = 18, MostBags = 5;
    private const float Width = 50, Wall = 0.9f, FrameTime = 200 / 4096f;

    /// <summary>The practice room lies high above the stage. Its middle is the world's, so that both sides are alike to the last digit.</summary>
    protected const float Floor = 300, Aside = 500;

    protected static readonly string[] Keys = ["Q", "E"];
    /// <summary>Stands for his Moonstrike where the others are numbered.</summary>
    protected const int Strike = 2;

    /// <summary>Who practises, and on whom.</summary>
    protected VarnoCharacter Pupil { get; private set; } = null!;
    protected Sandbag[] Bags { get; private set; } = [];
    private SceneObject _wall = null!;

    /// <summary>What a use of a skill has done: hits on each sandbag, the fewest uses that were left, and where the hero was in each tick, seen from where he stood and looked.</summary>
    protected readonly record struct Outcome(int[] Hits, float Least, Vector2[] Way)
    {
        public int All => Hits.Sum();
    }

    protected void Begin()
    {
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Level - 1].n_TOTAL_RANKEXP);
    }

    /// <summary>All heroes, or only those whom VARNO_HERO names.</summary>
    protected static int[] HeroIds() =>
        [.. Asked.Of("VARNO_HERO", Data.CHARACTER_TABLE_DICT.Values, static row => row.s_NAME).Select(row => row.n_ID).Order()];

    protected VarnoCharacter Enter(int id)
    {
        if (!Net.dicCharacter.ContainsKey(id)) Give(RewardType.Character, id, 1);
        if (Me.StandbyChara != id) Ask(new CharacterStandbyReq { CharacterId = id });
        Give(RewardType.Item, VarnoConst.ITEMID_AP, Data.STAGE_TABLE_DICT[Stage].n_AP);
        StageUpdate.Seed = 1;
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[Stage], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false } hero && Rests(hero), 60);
        return StageUpdate.GetMainPlayerVC()!;
    }

    /// <summary>A hero enters the practice room.</summary>
    protected void Practise(int id, int bags = MostBags)
    {
        Pupil = Enter(id);
        Block(0, -1, Width, 2);
        _wall = Block(Aside, 4, 1, 8);
        Bags = [.. Enumerable.Range(0, bags).Select(_ => Sandbag.Hang(default))];
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { fMinX = -Width / 2, fMaxX = Width / 2, fMinY = Floor - 4, fMaxY = Floor + 20, nNoBack = 0, fSpeed = 10_000, bSetFocus = true });
        Stand(1);
        Ticks(4 * Settles);
    }

    protected static SceneObject Block(float x, float y, float width, float height)
    {
        var block = new SceneObject("block") { Layer = Layers.Number("Block") };
        block.Transform.Position = new(x, Floor + y, 0);
        block.Add<BoxCollider2D>().Size = new(width, height);
        return block;
    }

    /// <summary>Chooses one sort of his skills after the other, and tells each slot that holds something new.</summary>
    protected static IEnumerable<(int Sort, int Slot)> EachSort(VarnoCharacter hero)
    {
        HashSet<int> seen = [];
        for (int sort = 0; sort <= HeroSkills.Changes; sort++)
        {
            Choose(hero, sort);
            for (int slot = 0; slot < Keys.Length; slot++)
                if (seen.Add(hero.PlayerSkills[slot].BulletData!.n_ID)) yield return (sort, slot);
        }
        Choose(hero, 0);
    }

    protected static void Choose(VarnoCharacter hero, int sort)
    {
        foreach (WeaponStruct skill in hero.PlayerSkills) skill.EnhanceEXIndex = sort;
        hero.Control!.SlotsReady();
    }

    /// <summary>The weapon with which he enters.</summary>
    protected void TakeInHand(int weapon)
    {
        if (!Net.dicWeapon.ContainsKey(weapon)) Give(RewardType.Weapon, weapon, 1);
        if (Me.MainWeaponID != weapon) Ask(new WeaponWieldReq { WeaponID = weapon, WieldPart = 1 });
    }

    /// <summary>Puts a Moonstrike into his hands.</summary>
    protected void Wield(FS_TABLE moonstrike)
    {
        int hand = Pupil.WeaponCurrent;
        WeaponStruct slot = Pupil.PlayerFSkills[hand];
        (slot.BulletData, slot.MagazineRemainMax, slot.weaponStatus) = (Data.SKILL_TABLE_DICT[moonstrike.n_SKILL_0], 1, Pupil.PlayerSkills[0].weaponStatus);
        Pupil.Slots.PlayerFSkillsID[hand] = moonstrike.n_FS_ID;
        slot.Initialize(WeaponStruct.AbilityType.FS, hand, Pupil);
        foreach (SKILL_TABLE row in slot.FastBulletDatas) StageResManager.LoadBulletBySkillTable(row);
    }

    /// <summary>One use by a rested hero, with nothing left of earlier ones.</summary>
    /// <param name="foes">Where sandbags hang: ahead of him, and above the ground that they stand on.</param>
    /// <param name="presses">The ticks in which he presses the key.</param>
    /// <param name="holds">For how many ticks he does so.</param>
    /// <param name="meanwhile">What happens in each tick.</param>
    /// <param name="from">Where he begins, if not on the ground in the middle.</param>
    protected Outcome Try(int slot, IReadOnlyList<Vector2> foes, int side = 1, bool hasWall = false, int holds = Moment, Action<int>? meanwhile = null, Vector2 from = default, params int[] presses)
    {
        _wall.Transform.Position = new(hasWall ? -side * Wall : Aside, Floor + 4, 0);
        WeaponStruct skill = Rest(slot, foes, side);
        if (from != default) Pupil.Controller.SetLogicPosition(new(new Vector3(from.X, Floor + from.Y, 0)));
        if (presses.Length == 0) presses = [0];
        var way = new Vector2[presses[^1] + Lasts];
        float least = skill.MagazineRemain;
        for (int tick = 0; tick < way.Length; tick++)
        {
            // A charge goes off with the second press.
            if (presses.Contains(tick) || tick == SecondPress && presses.Length == 1 && skill.ChargeTimer.IsStarted()) Push(slot, true);
            if (presses.Contains(tick - holds) || tick == SecondPress + Moment && presses.Length == 1 && holds == Moment) Push(slot, false);
            meanwhile?.Invoke(tick);
            Ticks(1);
            least = Math.Min(least, skill.MagazineRemain);
            Vector3 at = Pupil.Controller.LogicPosition.vec3;
            way[tick] = new(side * at.X, at.Y - Floor);
        }
        return new([.. Bags.Take(foes.Count).Select(bag => bag.Lost.Count)], least, way);
    }

    /// <summary>From somebody ahead, at whom he shoots meanwhile.</summary>
    protected static void BackOff(bool on)
    {
        foreach (string key in (string[])["Left", "A"]) Keyboard.Feed(key, on);
    }

    /// <summary>The button of a Moonstrike comes only with one of the player's own.</summary>
    protected void Push(int slot, bool isDown)
    {
        if (slot != Strike) Keyboard.Feed(Keys[slot], isDown);
        else if (isDown) Pupil.Hooks.PlayerPressGigaAttackCB();
    }

    /// <summary>He has rested, nothing is left of earlier uses, and the sandbags hang so far ahead of him, and so high.</summary>
    protected WeaponStruct Rest(int slot, IReadOnlyList<Vector2> foes, int side = 1)
    {
        Ticks(Settles);
        for (int i = 0; i < Patience && !Rests(Pupil); i++) Ticks(1);
        foreach (BulletBase shot in Fight.Now.Bullets.ToArray()) shot.BackToPool();
        foreach (PetControllerBase pet in Fight.Now.Others.OfType<PetControllerBase>().ToArray()) pet.Leave();
        Pupil.selfBuffManager.ClearBuff();
        Pupil.Charge.StopCharge(-1);
        for (int i = 0; i < Bags.Length; i++) Bags[i].Transform.Position = i < foes.Count ? new(side * foes[i].X, Floor + 1 + foes[i].Y, 0) : new(Aside * (i + 2), Floor + 1, 0);
        Stand(side);
        Ticks(Settles);
        Stand(side);
        foreach (WeaponStruct skill in Pupil.PlayerSkills)
        {
            if (skill.LastUseTimer.IsStarted()) skill.LastUseTimer.SetTime(100_000);
            (skill.MagazineRemain, skill.ForceLock, skill.Reload_index) = (skill.BulletData!.n_MAGAZINE, false, 0);
        }
        Pupil.Hp = Pupil.MaxHp;
        Pupil.selfBuffManager.AddMeasure(Pupil.selfBuffManager.nMeasureMax);
        Fight.Now.Seed = Seed;
        BeginTicks();
        foreach (Sandbag bag in Bags)
        {
            bag.Lost.Clear();
            bag.Pushes.Clear();
            bag.selfBuffManager.ClearBuff();
        }
        if (slot != Strike) return Pupil.PlayerSkills[slot];
        WeaponStruct strike = Pupil.PlayerFSkills[Pupil.WeaponCurrent];
        strike.MagazineRemain = 1;
        return strike;
    }

    protected void Stand(int side = 1)
    {
        Pupil.Controller.SetLogicPosition(new(new Vector3(0, Floor, 0)));
        (Pupil.direction, Pupil.Velocity) = ((CharacterDirection)side, VInt3.zero);
        Pupil.UpdateDirection();
    }

    /// <summary>Frames as long as a tick.</summary>
    protected static void Ticks(int count) => Frames(count, FrameTime);

    protected static void GoHome()
    {
        Until(() => Travel.To(VarnoSceneManager.SCENE_NAME_HOMETOP));
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false } && !UIManager.Instance.IsLoading, 60);
    }

    /// <summary>There is a use left in its magazine, or in the gauge that pays for it.</summary>
    protected static bool IsLoaded(VarnoCharacter hero, WeaponStruct skill) =>
        (MagazineType)skill.BulletData!.n_MAGAZINE_TYPE == MagazineType.MEASURE ? hero.selfBuffManager.nMeasureNow >= skill.BulletData.n_USE_COST : skill.MagazineRemain >= 1;

    protected static bool Rests(VarnoCharacter hero) => IsAtRest(hero);
    internal static bool IsAtRest(VarnoCharacter hero) => hero is { CurMainStatus: MainStatus.IDLE, CurSubStatus: SubStatus.IDLE, CurrentActiveSkill: -1, LockInput: false, IsHitStop: false };
}
