using System.Text.RegularExpressions;
using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>What the text of a skill says is what the skill does, whoever has it. A new text with the same words is tested, too.</summary>
[Trait("takes", "20 s")]
public sealed class SkillTextTests : PracticeFixture
{
    private const int Ground = 8, Late = 45, Full = 50, Tap = 6, Blow = 16, Again = 40, Strength = 2000, Burns = 106, Jumps = 3;

    /// <summary>Words of English texts, and what must be seen in a fight for them to be true.</summary>
    private readonly record struct Promise(string Words, Func<SkillTextTests, int, bool> IsKept, string Unless = "^$");

    private static readonly Vector2[][] Rows = [[new(2.2f, 0), new(3.6f, 0)], [new(4, 0), new(5.4f, 0)], [new(0.6f, 0.8f), new(1.2f, 2)], [new(0.5f, 0), new(1.6f, 0)]];

    private static readonly Vector2[] Steps = [new(1.8f, 0), new(8, 0)];

    private static readonly Promise[] Promises =
    [
        new("through (foes|everybody|everything|whoever|several|people)|on the way|whatever is in the way|everybody ahead", (t, slot) => Rows.Any(row => t.Hits(slot, row).All(hits => hits > 0))),
        new("everybody around|everything around|all around|[Cc]ircles around|stays around", (t, slot) => t.Hits(slot, [new(-1.4f, 0), new(1.4f, 0)]).All(hits => hits > 0), "Heals|burst all around|around its end"),
        new("close by|everybody near", (t, slot) => t.Hits(slot, [new(3, 0), new(3.9f, 0)]).All(hits => hits > 0) || t.Hits(slot, [new(1, 0), new(1.9f, 0)]).All(hits => hits > 0)),
        new("also hits", (t, slot) => t.Hits(slot, [new(3, 0), new(3, 1.6f)]).All(hits => hits > 0)),
        new("finds? (its|their) (own )?way|find their foes|finds somebody|fly at somebody|comes down on somebody", (t, slot) => t.Unaided(() => t.Hits(slot, [new(4.5f, 1.6f)])[0] > 0)),
        new("comes (home|back)", (t, slot) => t.Hits(slot, [new(4, 0)])[0] == 2),
        new("pushes|, and pushes", (t, slot) => t.Hits(slot, [new(1.5f, 0.5f)])[0] > 0 && t.Bags[0].Pushes.Exists(way => way > 0)),
        new("pulls|Pulls", (t, slot) => t.Hits(slot, [new(2.5f, 0), new(3.7f, 0)]).Any(hits => hits > 0) && t.Bags.Any(bag => bag.Pushes.Exists(way => way < 0))),
        new("[Hh]eals", (t, slot) => t.Sees(slot, () => t.Pupil.Hp > t.Pupil.MaxHp / 2)),
        new("[Ll]ess gets through|lets (less|little) through|[Nn]othing (hurts|gets|reaches)|unhurt", (t, slot) => t.Wound(slot) < 0.8f * t.Wound(null)),
        new("burns", (t, slot) => t.Sees(slot, () => t.Bags[0].selfBuffManager.CheckHasEffect(Burns))),
        new("holds foes", (t, slot) => t.Sees(slot, () => t.Bags[0].selfBuffManager.listBuffs.Count > 0)),
        new("Only from the ground", (t, slot) => t.Try(slot, [new(1.5f, 0)], meanwhile: t.Jump, presses: Jumps + Ground).Least == t.Pupil.PlayerSkills[slot].BulletData!.n_MAGAZINE),
        new("without stopping for it", (t, slot) => t.Walk(slot) > 0.9f * t.Walk(null)),
        new("by itself|take turns|plays on|stays? and throws?|comes to look|sprays from below", (t, slot) => t.Hits(slot, [new(3, 0)])[0] > 1),
        new("waits for somebody|whoever comes near|and waits", (t, slot) => t.Comes(slot)),
        new("Press (again|on)|Again within", (t, slot) => Steps.Any(at => t.Try(slot, [at], presses: [0, Again]).All > t.Try(slot, [at]).All), "circles|Smoke stands|on top: soup|Rain|keeps"),
        new("press again to strike back", (t, slot) => t.Answers(slot, 0, Blow) && !t.Answers(slot, 0) && !t.Answers(slot, 0, Ground / 2)),
        new("again and again|goes on hurting|more than once|long moment|keeps people out|marches|[Cc]ircles", (t, slot) => t.Hits(slot, [new(1.5f, 0)])[0] > 1, "take turns|marches"),
        new("[Tt]hree (more )?cuts|Swings the anchor 3|three spins", (t, slot) => t.Try(slot, [new(1.8f, 0)], presses: [0, 26]).All >= 3),
        new("[Tt]wo (cuts|lunges)|a second one right behind it", (t, slot) => t.Try(slot, [new(2, 0)], presses: [0, Full, Full + 10]).All >= 2),
        new("(press again|keep pressing) for", (t, slot) => t.Try(slot, [new(2, 0)], presses: [0, Full, Full + 10]).All > t.Use(slot, [new(2, 0)]).All),
        new("[Ee]ight bangs", (t, slot) => t.Hits(slot, [new(2, 0)])[0] >= 8),
        new("with (the|her) target at once", (t, slot) => t.Try(slot, [new(5, 0)]).Way.Take(Blow).Any(at => at.X > 3.5f)),
        new("charges|be charged|or charged", (t, slot) => t.Strongest(slot, Full) > 1.5f * t.Strongest(slot, Tap), "other skill"),
        new("spread out|several people at once", (t, slot) => t.Hits(slot, [new(6.5f, 0), new(6.5f, 1.9f)]).All(hits => hits > 0), "can be chosen"),
        new("(?<!one )aimed|where (s?he points|you aim)", (t, slot) => t.Hits(slot, [new(3, 2.5f)])[0] > 0, "circles"),
        new("close ahead|few steps ahead|straight ahead|long shot", (t, slot) => t.Hits(slot, [new(1.8f, 0)])[0] > 0),
        new("(whoever is|somebody|at people) near|in sight", (t, slot) => t.Hits(slot, [new(4, 0)])[0] > 0),
        new("Without a target nothing happens", (t, slot) => t.Use(slot, []).Least == t.Pupil.PlayerSkills[slot].BulletData!.n_MAGAZINE),
        new("march|one after the other", (t, slot) => t.Hits(slot, [new(2.2f, 0), new(5.2f, 0)]).All(hits => hits > 0), "cuts"),
        new("left and right, farther each time", (t, slot) => t.Hits(slot, [new(-5.6f, 0), new(-1.4f, 0), new(1.4f, 0), new(5.6f, 0)]).All(hits => hits > 0)),
        new("[Ww]hoever it meets|does the same|right behind it|A smaller one follows|and then it rings", (t, slot) => t.Hits(slot, [new(4, 0)])[0] > 1, "charges|close"),
        new("stronger for|makes the next|get stronger|hits are stronger|hit harder", (t, slot) => t.Sees(slot, () => t.Pupil.selfBuffManager.listBuffs.Count + t.Bags[0].selfBuffManager.listBuffs.Count > 0)),
        new("Damage: ", (t, slot) => Steps.All(at => t.Repeats(slot, at) < 2)),
    ];

    [Fact]
    public void Skills_keep_what_their_texts_promise()
    {
        Begin();
        List<string> faults = [];
        foreach (CHARACTER_TABLE row in HeroIds().Select(id => Data.CHARACTER_TABLE_DICT[id]))
        {
            Practise(row.n_ID);
            foreach ((int sort, int slot) in EachSort(Pupil))
            {
                // Whoever has two forms has a text for the other one, and goes back to the first.
                Rest(slot, []);
                if (TextOf(row, slot, sort) is not { } text) continue;
                foreach (Promise promise in Promises.Where(p => Regex.IsMatch(text, p.Words) && !Regex.IsMatch(text, p.Unless)))
                    if (!promise.IsKept(this, slot)) faults.Add($"{row.s_NAME} {Pupil.PlayerSkills[slot].BulletData!.n_ID} doesn't keep \"{Regex.Match(text, promise.Words)}\" of: {text}");
            }
            GoHome();
        }
        Faults.None(faults);
    }

    /// <summary>A sort that can be chosen has the text of the change that brings it.</summary>
    private string? TextOf(CHARACTER_TABLE row, int slot, int sort)
    {
        int skill = (slot, sort) switch
        {
            (0, 0) => row.n_SKILL1, (0, 1) => row.n_SKILL1_EX1, (0, 2) => row.n_SKILL1_EX2, (0, _) => row.n_SKILL1_EX3,
            (_, 0) => row.n_SKILL2, (_, 1) => row.n_SKILL2_EX1, (_, 2) => row.n_SKILL2_EX2, _ => row.n_SKILL2_EX3,
        };
        return sort == 0 && Pupil.PlayerSkills[slot].BulletData!.n_ID != skill ? null : VarnoTextDataManager.Instance.SKILLTEXT_TABLE_DICT.GetValueOrDefault(Data.SKILL_TABLE_DICT[skill].w_TIP)?.w_ENG ?? "";
    }

    /// <summary>A full charge, where it can be charged: some fire when the key comes up, the others with the next press.</summary>
    private Outcome Use(int slot, Vector2[] foes, Action<int>? meanwhile = null, int charge = Full) =>
        Pupil.PlayerSkills[slot].ChargeTime.Length > 1 ? Try(slot, foes, holds: charge - 3, meanwhile: meanwhile, presses: [0, charge]) : Try(slot, foes, meanwhile: meanwhile);

    /// <summary>Whether somebody who hits in a certain tick is hit back.</summary>
    private bool Answers(int slot, params int[] presses) => Try(slot, [new(1.8f, 0)], meanwhile: tick =>
    {
        if (tick == Ground) Pupil.Control!.GuardCalculate(new());
    }, presses: presses).All > 0;

    private int[] Hits(int slot, Vector2[] foes) => Use(slot, foes).Hits;

    /// <summary>How often what the number in the text is about hits somebody.</summary>
    private int Repeats(int slot, Vector2 foe)
    {
        Use(slot, [foe], tick =>
        {
            if (tick == 0) Bags[0].Hits.Clear();
        });
        int own = Pupil.PlayerSkills[slot].BulletData!.n_ID;
        return Bags[0].Hits.Count(hit => hit.Row == own);
    }

    private bool Unaided(Func<bool> act)
    {
        Pupil.PlayerAutoAimSystem!.SetEnable(false);
        bool result = act();
        Pupil.PlayerAutoAimSystem.SetEnable(true);
        return result;
    }

    private bool Sees(int slot, Func<bool> sign)
    {
        bool seen = false;
        Use(slot, [new(1.5f, 0)], tick =>
        {
            if (tick == 0) Pupil.Hp = Pupil.MaxHp / 2;
            seen |= sign();
        });
        return seen;
    }

    /// <summary>What a blow from ahead costs him while he uses a skill, or while he uses none.</summary>
    private int Wound(int? slot)
    {
        int lost = 0;
        Action<int> meanwhile = tick =>
        {
            if (tick == Blow) Strike();
            lost = Math.Max(lost, Pupil.MaxHp - Pupil.Hp);
        };
        if (slot is { } used) Try(used, [new(8, 0)], meanwhile: meanwhile);
        else
        {
            Rest(0, []);
            for (int tick = 0; tick < 2 * Blow; tick++)
            {
                meanwhile(tick);
                Ticks(1);
            }
        }
        return lost;

        void Strike()
        {
            CollideBullet fist = new SceneObject("fist").Add<CollideBullet>();
            fist.UpdateBulletData(new() { n_TYPE = 5, s_FIELD = "1,0,0,1,0,100,900", n_EFFECT = 1, f_EFFECT_X = 100 }, "fist");
            (fist.nAtk, fist.nHit) = (Strength, Strength);
            fist.Active(Pupil.AimPosition + 0.5f * Vector3.UnitX, -Vector3.UnitX, BulletScriptableObject.Instance.BulletLayerMaskPlayer);
        }
    }

    private void Jump(int tick)
    {
        if (tick is Jumps or (Jumps + Ground)) Keyboard.Feed("S", tick == Jumps);
    }

    /// <summary>How far he walks in the time of a skill.</summary>
    private float Walk(int? slot)
    {
        Keyboard.Feed("Right", true);
        if (slot is not { } used) Rest(0, []);
        float way = 0;
        if (slot is { } key) way = Try(key, [new(9, 0)], presses: Blow).Way[2 * Blow].X;
        else
        {
            Ticks(2 * Blow);
            way = Pupil.Controller.LogicPosition.vec3.X;
        }
        Keyboard.Feed("Right", false);
        return way;
    }

    /// <summary>Somebody comes when the key has long been let go.</summary>
    private bool Comes(int slot)
    {
        Try(slot, [], meanwhile: tick =>
        {
            if (tick == Late) Bags[0].Transform.Position = new(1, Floor + 1, 0);
        });
        return Bags[0].Lost.Count > 0;
    }

    private int Strongest(int slot, int charge)
    {
        Use(slot, [new(3, 0)], charge: charge);
        return Bags[0].Lost.DefaultIfEmpty(1).Max();
    }
}
