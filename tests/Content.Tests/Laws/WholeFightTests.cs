using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Whoever fights a Warden some times gets to see all that he can.</summary>
public class WholeFightTests : DuelFixture
{
    /// <summary>In pictures.</summary>
    private const int ASecond = 60, Stays = 4 * ASecond, OneFight = 40 * ASecond;
    private const int Fights = 10, Meetings = 6;

    /// <summary>In the first half of each fight the hero is elsewhere every few seconds, on the floor or on a ledge. Then he stays, each time at another place.</summary>
    private static readonly Vector3[] Places = [new(0, 0, 0), new(-12, 4, 0), new(8, 0, 0), new(12, 4, 0), new(-8, 0, 0)];

    /// <summary>These wait for somebody who is higher up than any ledge here, or for throws that hit. WardenRoomTests show them.</summary>
    private static readonly string[] Occasions = ["Cast of Vermil: Skill2", "Cast of Vermil, Overfired: Skill2", "Cast of Rutil: Skill2", "Cast of Rutil: Skill3", "Cast of Rutil: Skill4"];

    [Fact]
    public void A_Warden_shows_all_his_moves()
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: true))
        {
            Dictionary<int, string>? missing = null;
            // Some change for good when they have been nearly beaten: what one doesn't show, the next one may.
            for (int meeting = 0; meeting < Meetings && missing?.Count != 0; meeting++)
            {
                Begin();
                var place = new Place(1, -meeting, Walks: true);
                EnemyControllerBase warden = Meet(row, place);
                // Helpers do only some of them.
                if (!warden.IsBoss) break;
                missing ??= Moves.Of(warden).ToDictionary(move => move.Number, move => move.Name);
                int picture = 0, blow = warden.MaxHp / (OneFight / ASecond);
                Watch(warden, place, Fights * OneFight * Second / ASecond, () =>
                {
                    missing.Remove(Moves.Now(warden));
                    Prey.Hp = Prey.MaxHp;
                    if (picture % Stays == 0 && picture % OneFight < OneFight / 2) Prey.Controller.SetLogicPosition(new(Places[(picture / Stays + picture / OneFight) % Places.Length]));
                    if (warden.Hp <= blow) warden.Hp = warden.MaxHp;
                    if (picture++ % ASecond == 0 && !warden.IsInvincible) warden.Hurt(new() { dmg = blow });
                }, () => missing.Count == 0);
            }
            if (missing is not null) faults.AddRange(missing.Values.Select(move => $"{row.s_NAME}: {move}").Except(Occasions));
        }
        Faults.None(faults);
    }
}
