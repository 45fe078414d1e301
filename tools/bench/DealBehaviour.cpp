// Computes the checksum of what the strategies of a group deal to good and bad players.

#include <memory>

#include "Behaviour.h"
#include "Classes/dealing/BlockShapeDirector.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/files/FileUtils.h"
#include "players/Player.h"

namespace {

// The numbers of four simulated players, whose scores in their first games differ.
constexpr int players[] = {0, 4, 7, 8};
constexpr int deals = 20;

// Returns whether the answers of a search depend on time: such a search returns the best that it has found
// when its time is up.
bool hangsOnTime(RefreshShapeType kind) {
    using enum RefreshShapeType;
    return kind == BinSi || kind == BiSi || kind == BiHuo || kind == XianJing ||
           kind == TianKuai_LowSkillGaoOuHe;
}

// Receives the searches' answers, adds them to the digest and passes them on to the controller. If the result
// of a search depends on time, passes on about one answer in three as a failure.
struct Listener : BSBlockShapeStrategyDelegate {
    explicit Listener(Digest& digest) : digest(digest) {}

    void initStartegy(int /*strategyGroupId*/) override {}
    void calculateChukuai(GameCallback /*callback*/) override {}
    void reliveChukuai(GameCallback /*callback*/) override {}
    void chukuaiCallBack(const SubThreadReturn& result, RefreshShapeType kind, bool solvable) override {
        const bool fails = hangsOnTime(asked) && engine::Random::integer(0, 2) == 0;
        digest.add(solvable && !fails, result.shapeIndices);
        controller.lock()->chukuaiCallBack(fails ? SubThreadReturn() : result,
                                           hangsOnTime(asked) ? asked : kind, solvable && !fails);
    }

    Digest& digest;
    std::weak_ptr<BSBlockShapeStrategyDelegate> controller;
    RefreshShapeType asked = RefreshShapeType::Template;
};

// Runs each search at once and on this thread. A search whose result depends on time is replaced by a
// Template search. Since the real search can fail, Listener reports some of the replacements as failures.
class PromptDirector : public BlockShapeDirector {
public:
    explicit PromptDirector(Digest& digest) : listener(std::make_shared<Listener>(digest)) {}

    std::shared_ptr<BSBlockShapeStrategyDelegate> getSSDelegate() const override { return listener; }
    void setSSDelegate(std::weak_ptr<BSBlockShapeStrategyDelegate> controller) override {
        listener->controller = std::move(controller);
    }
    void refreshBy(RefreshShapeType kind) override {
        listener->digest.add(kind, getHardLevel(), *candidateWeights);
        listener->asked = kind;
        BlockShapeDirector::refreshBy(hangsOnTime(kind) ? RefreshShapeType::Template : kind);
    }
    void limitTimeTask(int /*milliseconds*/, Task task, GameCallback callback) override {
        const SubThreadReturn result = task({});
        callback(result.solvable, result);
    }

private:
    const std::shared_ptr<Listener> listener;
};

}  // namespace

void addDeals(int strategyGroup, Digest& digest) {
    engine::FileUtils::getInstance()->addSearchPath("res");
    engine::Clock::setSource([] { return 1.7e9; });
    for (const int number : players) {
        Player::forgetGames();
        Player player(strategyGroup, number, std::make_shared<PromptDirector>(digest));
        for (int game = 0; game < 2; ++game) player.play(deals);
        const json11::Json result = player.result();
        for (const json11::Json& game : result["games"].array_items()) digest.add(game["score"].int_value());
    }
    Player::forgetGames();
    engine::Clock::setSource({});
}
