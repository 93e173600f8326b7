using Varno.Battle;
using Varno.Desktop;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>Whatever keys a player hammers, whatever weapons he has, and whatever foes leave on him, each hero comes to rest once the keys are let go.</summary>
[Trait("takes", "15 s")]
public sealed class HammeredKeysTests : ServedGame
{
    private const int Stage = 111, Level = 60, Rounds = 2, Chords = 40, Within = 300;
    private static readonly string[] Keys = ["Left", "Right", "Up", "Down", "A", "S", "D", "Q", "E", "R", "F"];

    [Fact]
    public void Every_hero_comes_to_rest()
    {
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Level - 1].n_TOTAL_RANKEXP);
        var chance = new Random(5);
        List<string> restless = [];
        int[] weapons = [.. Data.WEAPON_TABLE_DICT.Keys.Order()], conditions = [.. Data.CONDITION_TABLE_DICT.Keys.Order()];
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
            for (int round = 0; round < Rounds; round++)
            {
                for (int i = 0; i < Chords; i++)
                {
                    foreach (string key in Keys) Keyboard.Feed(key, chance.Next(4) == 0);
                    if (chance.Next(6) == 0) hero.selfBuffManager.AddBuff(conditions[chance.Next(conditions.Length)], 10, hero.MaxHp, 0);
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

    private static void Live(VarnoCharacter hero)
    {
        hero.Hp = hero.MaxHp;
        Frames();
    }

    private static bool Rests(VarnoCharacter hero) =>
        hero is { CurMainStatus: MainStatus.IDLE, CurSubStatus: SubStatus.IDLE, CurrentActiveSkill: -1, IgnoreGravity: false, LockInput: false, IsHitStop: false, Dash: { Chance: 1, IsDash: false } }
        && hero.Velocity.x == 0 && hero.Animator.animator.Speed == 1;
}
