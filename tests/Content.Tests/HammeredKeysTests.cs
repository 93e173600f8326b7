using Varno.Battle;
using Varno.Desktop;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>Every hero under real keys: both skills do something, and whatever is hammered, and whatever weapons he has, he comes to rest once the keys are let go.</summary>
public sealed class HammeredKeysTests : ServedGame
{
    private const int Stage = 111, Level = 60, Rounds = 2, Chords = 40, Within = 300, Tough = 10_000_000;
    /// <summary>Where the stage's first foe stands on the ground, between two walls.</summary>
    private const float Pit = 41, Street = 3.05f;
    private static readonly string[] Keys = ["Left", "Right", "Up", "Down", "A", "S", "D", "Q", "E", "R", "F"];

    [Fact]
    public void Every_hero_uses_both_skills_and_comes_to_rest()
    {
        foreach (string content in new[] { "Varno.Content.Heroes", "Varno.Content.Mobs" }) System.Reflection.Assembly.Load(content);
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Level - 1].n_TOTAL_RANKEXP);
        var chance = new Random(5);
        List<string> restless = [];
        int[] weapons = [.. Data.WEAPON_TABLE_DICT.Keys.Order()];
        foreach (int weapon in weapons.Where(id => !Net.dicWeapon.ContainsKey(id))) Give(RewardType.Weapon, weapon, 1);
        int next = 0;
        foreach (int id in Data.CHARACTER_TABLE_DICT.Keys.Order())
        {
            if (!Net.dicCharacter.ContainsKey(id)) Give(RewardType.Character, id, 1);
            if (Me.StandbyChara != id) Ask(new CharacterStandbyReq { CharacterId = id });
            // Each comes with two other weapons, the second one a kind further.
            for (sbyte part = 1; part <= 2; part++) Ask(new WeaponWieldReq { WeaponID = weapons[(next + part * 5) % weapons.Length], WieldPart = part });
            next++;
            Give(RewardType.Item, VarnoConst.ITEMID_AP, Data.STAGE_TABLE_DICT[Stage].n_AP);
            StageUpdate.Seed = 1;
            Until(() => Travel.To(Data.STAGE_TABLE_DICT[Stage], Servers));
            Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
            VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
            Vector3 start = hero.Transform.Position;
            for (int skill = 0; skill < 2; skill++)
                if (!Works(hero, skill)) restless.Add($"{Data.CHARACTER_TABLE_DICT[id].s_NAME}: skill {hero.PlayerSkills[skill].BulletData?.n_ID} does nothing");
            Put(hero, start);
            for (int round = 0; round < Rounds; round++)
            {
                for (int i = 0; i < Chords; i++)
                {
                    foreach (string key in Keys) Keyboard.Feed(key, chance.Next(4) == 0);
                    for (int frame = chance.Next(1, 14); frame > 0; frame--) Live(hero);
                }
                foreach (string key in Keys) Keyboard.Feed(key, false);
                int left = Within;
                while (!Rests(hero) && left-- > 0) Live(hero);
                if (left < 0) restless.Add($"{Data.CHARACTER_TABLE_DICT[id].s_NAME} {round}: {hero.CurMainStatus} {hero.CurSubStatus} skill {hero.CurrentActiveSkill} arms {string.Join(',', hero.PlayerWeapons.Select(w => w.BulletData?.n_ID))} speed {hero.Velocity}");
            }
            Until(() => Travel.To(VarnoSceneManager.SCENE_NAME_HOMETOP));
            Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false } && !UIManager.Instance.IsLoading, 60);
        }
        restless.AddRange(Said.Where(line => line.StartsWith("warning", StringComparison.Ordinal) || line.StartsWith("error", StringComparison.Ordinal)).Distinct());
        Assert.True(restless.Count == 0, string.Join('\n', restless));
    }

    /// <summary>It hurts a foe who stands ahead, near or less near, or gives the hero a condition or health. A charge needs a second press.</summary>
    private static bool Works(VarnoCharacter hero, int skill)
    {
        bool shows = false;
        int conditions = hero.selfBuffManager.listBuffs.Count;
        Put(hero, new(Pit - 3, Street, 0));
        for (int i = 0; i < 40; i++) Go();
        GenericEventManager.Instance.AttachEvent<Vector2, int, int, VisualDamage.DamageType>(EventManager.ID.SHOW_DAMAGE, Hear);
        for (int i = 0; i < 6 && !shows; i++)
        {
            foreach (StageUpdate.EnemyCtrlID foe in StageUpdate.runEnemys)
                if (foe.mEnemy is { } near && MathF.Abs(near.Transform.Position.X - Pit) < 5)
                {
                    (near.Hp, near.MaxHp, near.DmgHp, near.HealHp) = (Tough, Tough, 0, 0);
                    near.Controller.SetLogicPosition(new VInt3(new(Pit, Street, 0)));
                }
            Put(hero, new(Pit - (i % 4 < 2 ? 2.3f : 1), Street, 0));
            hero.PlayerSkills[skill].MagazineRemain = hero.PlayerSkills[skill].BulletData!.n_MAGAZINE;
            Keyboard.Feed("Right", true);
            Go();
            Keyboard.Feed("Right", false);
            Keyboard.Feed(skill == 0 ? "Q" : "E", true);
            Go();
            Go();
            Keyboard.Feed(skill == 0 ? "Q" : "E", false);
            for (int frame = 0; frame < 70 && !shows; frame++)
            {
                Go();
                shows |= hero.selfBuffManager.listBuffs.Count > conditions;
            }
        }
        GenericEventManager.Instance.DetachEvent<Vector2, int, int, VisualDamage.DamageType>(EventManager.ID.SHOW_DAMAGE, Hear);
        return shows;

        // Somebody must need what a healer gives.
        void Go()
        {
            hero.Hp = hero.MaxHp / 2;
            Frames();
        }

        void Hear(Vector2 at, int value, int whom, VisualDamage.DamageType kind) => shows |= value > 0 && (whom == Layers.Mask("Enemy") || kind == VisualDamage.DamageType.Recover);
    }

    private static void Put(VarnoCharacter hero, Vector3 at)
    {
        hero.Controller.SetLogicPosition(new VInt3(at));
        hero.Transform.Position = at;
    }

    private static void Live(VarnoCharacter hero)
    {
        hero.Hp = hero.MaxHp;
        Frames();
    }

    private static bool Rests(VarnoCharacter hero) =>
        hero is { CurMainStatus: MainStatus.IDLE, CurSubStatus: SubStatus.IDLE, CurrentActiveSkill: -1, IgnoreGravity: false, LockInput: false, IsHitStop: false }
        && hero.Velocity.x == 0 && hero.Animator.animator.Speed == 1;
}
